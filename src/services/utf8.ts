const encoder = new TextEncoder();

/** The bytes of a text in UTF-8; half a character pair counts as three. */
export const utf8Length = (text: string): number => encoder.encode(text).length;
