/** The most characters a pasted article may have. */
export const ARTICLE_CONTENT_MAX_CHARACTERS = 10_000;

const MAX_DERIVED_TITLE = 30;

const HEADING_LINE = /^#{1,2}\s+(.+)$/;
const BOLD_LINE = /^\*\*(.+)\*\*$/;
const FIRST_SENTENCE = /^(.+?)[。！？.!?\n]/;

/** An emoji counts as one character, however it is stored. */
export function articleContentLengthState(text: string): { count: number; tooLong: boolean } {
  const count = [...text].length;
  return { count, tooLong: count > ARTICLE_CONTENT_MAX_CHARACTERS };
}

/** Takes a heading out of the text; a text without one is called by its first sentence and stays whole. */
export function parseTitleAndContent(text: string): { title: string; content: string } {
  const trimmed = text.trim();
  const [firstLine = "", ...others] = trimmed.split("\n");
  const heading = HEADING_LINE.exec(firstLine.trim()) ?? BOLD_LINE.exec(firstLine.trim());
  if (heading?.[1]) return { title: heading[1].trim(), content: others.join("\n").trim() };

  const sentence = [...(FIRST_SENTENCE.exec(trimmed)?.[1] ?? trimmed).trim()];
  const title = sentence.slice(0, MAX_DERIVED_TITLE).join("");
  return { title: sentence.length > MAX_DERIVED_TITLE ? `${title}…` : title, content: text };
}
