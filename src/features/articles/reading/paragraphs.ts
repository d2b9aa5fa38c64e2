import type { ArticleSentence } from "./sentences";

/** A word that can be tapped, or what stands up to the next one. */
export type Piece = { text: string; word: string; tokenIndex: number } | string;

/** A sentence as it stands in one paragraph; a heading without a full stop may share its sentence with the next one. */
export interface SentencePart {
  sentenceIndex: number;
  /** its first and its last token */
  start: number;
  end: number;
  text: string;
  pieces: Piece[];
  /** the white space up to the next sentence */
  gap: string;
}

const BLANK_LINE = /\n\s*\n/;
const BLANK_LINES = /\s*\n\s*\n\s*/;

/** The text as it is drawn: blank lines part its paragraphs, wherever its sentences end. */
export function paragraphsOf(sentences: ArticleSentence[]): SentencePart[][] {
  const paragraphs: SentencePart[][] = [[]];
  for (const { index: sentenceIndex, tokens } of sentences) {
    let part: SentencePart | undefined;
    for (const { token, isWord, globalIndex } of tokens) {
      if (BLANK_LINE.test(token)) {
        if (paragraphs.at(-1)?.length) paragraphs.push([]);
        part = undefined;
        continue;
      }
      if (!token) continue;
      if (!part) {
        part = { sentenceIndex, start: globalIndex, end: globalIndex, text: "", pieces: [], gap: "" };
        paragraphs.at(-1)?.push(part);
      }
      part.end = globalIndex;
      part.text += token;
      const last = part.pieces.length - 1;
      if (isWord) part.pieces.push({ text: token, word: token.toLowerCase(), tokenIndex: globalIndex });
      else if (typeof part.pieces[last] === "string") part.pieces[last] += token;
      else part.pieces.push(token);
    }
  }
  for (const part of paragraphs.flat()) splitOffGap(part);
  return paragraphs.filter((parts) => parts.some(({ text }) => text));
}

function splitOffGap(part: SentencePart) {
  const { text, pieces } = part;
  part.text = text.trimEnd();
  part.gap = text.slice(part.text.length);
  const last = pieces.at(-1);
  if (typeof last === "string") pieces[pieces.length - 1] = last.trimEnd();
}

/** One for each paragraph of the text, or none at all: they would stand below the wrong ones. */
export function paragraphTranslations(translation: string, paragraphCount: number): string[] {
  const paragraphs = translation
    .split(BLANK_LINES)
    .map((text) => text.trim())
    .filter(Boolean);
  return paragraphs.length === paragraphCount ? paragraphs : [];
}
