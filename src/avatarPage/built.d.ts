/** The page in one text, written by scripts/avatarPage.js out of this folder whenever the app is bundled. */
export const AVATAR_EMBED_HTML_TEMPLATE: string;
/** 16 hexadecimal digits that name this very text */
export const AVATAR_EMBED_HTML_DIGEST: string;
