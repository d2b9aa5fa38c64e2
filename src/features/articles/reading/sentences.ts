import { utf8Length } from "@/services/utf8";
import { type ArticleToken, tokenizeArticleContent } from "./tokens";

/** A sentence by its place in a text: in UTF-16 units and in bytes of UTF-8, each end the first one after it. */
export interface SentenceRange {
  index: number;
  start: number;
  end: number;
  byteStart: number;
  byteEnd: number;
}

/** A sentence with its tokens. A token belongs to the sentence in which it begins. */
export interface ArticleSentence {
  index: number;
  text: string;
  /** `globalIndex`: the token's place in the whole text */
  tokens: (ArticleToken & { globalIndex: number })[];
  /** where its first word begins, in bytes: there reading aloud starts */
  byteStart: number;
}

const list = (words: string) => new Set(words.split(" "));
const ABBREVIATIONS = list("mr mrs ms dr prof sr jr st vs e.g i.e cf etc inc ltd co viz vol pp ed approx al");
/** They do not end a sentence when a number follows: "Jan. 5", "Mon. 9am". */
const DATE_ABBREVIATIONS = list("jan feb mar apr jun jul aug sep oct nov dec mon tue wed thu fri sat sun");

const CLOSING = '"”’」）)]';
/** What goes on belonging to a sentence after its end: more marks, closing quotes. */
const TRAILING = /[.!?。！？．…"”’」）)]*\s*/y;
const CJK = /[\p{Script=Han}\p{Script=Hangul}\p{Script=Hiragana}\p{Script=Katakana}]/u;
const LAST_WORD = /[A-Za-z]+(?:\.[A-Za-z]+)*$/;
/** Longer than every abbreviation. */
const LOOK_BACK = 30;

/** Whether the character at a place ends a sentence. */
export function isSentenceEnd(text: string, index: number): boolean {
  const character = text.charAt(index);
  if (!character) return false;
  if ("。！？!?".includes(character)) return true;
  if (!".．".includes(character)) return false;
  if (text[index - 1] === "." || text[index + 1] === ".") return false;

  let after = index + 1;
  while (after < text.length && CLOSING.includes(text.charAt(after))) after += 1;
  if (after < text.length && !/\s/.test(text.charAt(after)) && !CJK.test(text.charAt(after))) return false;
  while (/\s/.test(text.charAt(after))) after += 1;
  const next = text.charAt(after);

  const word = LAST_WORD.exec(text.slice(Math.max(0, index - LOOK_BACK), index))?.[0] ?? "";
  if (ABBREVIATIONS.has(word.toLowerCase())) return false;
  if (DATE_ABBREVIATIONS.has(word.toLowerCase()) && /\d/.test(next)) return false;
  if (/^[A-HJ-Z]$/.test(word) && /[A-Z]/.test(next)) return false;
  if (/^[A-Za-z](\.[A-Za-z])+$/.test(word) && /[a-z]/.test(next)) return false;
  return true;
}

/** Cuts a text into sentences without gaps; white space belongs to the sentence before it. */
export function sentenceRanges(text: string): SentenceRange[] {
  const ranges: SentenceRange[] = [];
  let start = 0;
  let byteStart = 0;

  const close = (end: number) => {
    if (end <= start) return;
    const piece = text.slice(start, end);
    const byteEnd = byteStart + utf8Length(piece);
    const last = ranges.at(-1);
    if (piece.trim()) ranges.push({ index: ranges.length, start, end, byteStart, byteEnd });
    else if (last) Object.assign(last, { end, byteEnd });
    start = end;
    byteStart = byteEnd;
  };

  let index = 0;
  while (index < text.length) {
    if (isSentenceEnd(text, index)) {
      TRAILING.lastIndex = index + 1;
      TRAILING.test(text);
      index = Math.max(TRAILING.lastIndex, index + 1);
      close(index);
    } else index += 1;
  }
  close(text.length);
  return ranges;
}

const SPOKEN = /[\p{L}\p{N}]/u;

/**
 * The sentences of an article as they are read aloud. A heading without a full stop also ends, where a blank line
 * follows; what holds no word, such as "* * *", belongs to the sentence before it, or at the beginning to the next.
 */
export function articleSentenceRanges(content: string): SentenceRange[] {
  const sentences: SentenceRange[] = [];
  let start = 0;
  let byteStart = 0;
  let hasWord = false;
  for (const block of content.split(/(?<=\n\s*\n)(?=\S)/)) {
    for (const range of sentenceRanges(block)) {
      const place = {
        start: start + range.start,
        end: start + range.end,
        byteStart: byteStart + range.byteStart,
        byteEnd: byteStart + range.byteEnd,
      };
      const isSpoken = SPOKEN.test(block.slice(range.start, range.end));
      const last = sentences.at(-1);
      if (last && !(isSpoken && hasWord)) Object.assign(last, { end: place.end, byteEnd: place.byteEnd });
      else sentences.push({ index: sentences.length, ...place });
      hasWord ||= isSpoken;
    }
    start += block.length;
    byteStart += utf8Length(block);
  }
  return sentences;
}

/** Sorts the tokens of a text into its sentences: those of a read plan, or else those found here. */
export function splitIntoSentences(
  content: string,
  learningLanguage?: string,
  ranges: SentenceRange[] = sentenceRanges(content),
): ArticleSentence[] {
  const sentences = ranges.map(({ start, end }, index): ArticleSentence => {
    return { index, text: content.slice(start, end).trim(), tokens: [], byteStart: -1 };
  });
  let current = 0;
  let offset = 0;
  let bytes = 0;
  for (const [globalIndex, token] of tokenizeArticleContent(content, learningLanguage).entries()) {
    while (current < ranges.length - 1 && offset >= (ranges[current]?.end ?? 0)) current += 1;
    const sentence = sentences[current];
    if (!sentence) break;
    const isFirstWord = token.isWord && !sentence.tokens.some(({ isWord }) => isWord);
    if (isFirstWord || sentence.tokens.length === 0) sentence.byteStart = bytes;
    sentence.tokens.push({ ...token, globalIndex });
    offset += token.token.length;
    bytes += utf8Length(token.token);
  }
  for (const sentence of sentences) {
    // It lies within a token that began before it.
    if (sentence.byteStart < 0) {
      sentence.byteStart = utf8Length(content.slice(0, ranges[sentence.index]?.start));
    }
  }
  return sentences;
}

/** The first sentence of the first line. */
export function firstSentenceOf(text: string): string {
  const [line = ""] = text.trimStart().split("\n");
  const [first] = sentenceRanges(line.trim());
  return first ? line.trim().slice(first.start, first.end).trim() : "";
}

export { utf8Length as utf8ByteLength };
