import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";

/** A wordbook on the shelf. */
export interface ShelfLexicon {
  lexiconId: number;
  code: string;
  name: string;
  color: string;
  /** A word or two, printed on the cover. */
  coverMark?: string;
  cefrBand?: string;
}

/** The cover of the learner's own words. */
export const MY_COVER_BG = "#0E7A54";
const MY_MARK = "MY";

const WIDTH = 66;
const LARGEST = 18;
const SMALLEST = 9;
/** Letters, digits and the like, as a share of their size; Chinese characters are as wide as high. */
const LETTER_WIDTH = 0.62;

const FULL_WIDTH: [from: number, to: number][] = [
  [0x1100, 0x115f],
  [0x2e80, 0xa4cf],
  [0xac00, 0xd7a3],
  [0xf900, 0xfaff],
  [0xfe30, 0xfe4f],
  [0xff00, 0xff60],
  [0xffe0, 0xffe6],
];

export function isFullWidth(character: string): boolean {
  const code = character.codePointAt(0) ?? 0;
  return FULL_WIDTH.some(([from, to]) => code >= from && code <= to);
}

export const markEmWidth = (text: string): number =>
  [...text].reduce((width, character) => width + (isFullWidth(character) ? 1 : LETTER_WIDTH), 0);

/** Two words that fit side by side in the largest letters. */
export function shouldKeepOneLine(words: string[]): boolean {
  const width = markEmWidth(words.join(" "));
  return words.length === 2 && width > 0 && Math.floor(WIDTH / width) >= LARGEST;
}

const wordsOf = (text = "") => text.split(/\s+/).filter(Boolean);

/** The lines on the cover of any wordbook but the learner's own. */
export function coverMarkSegments({ coverMark, name }: Pick<ShelfLexicon, "coverMark" | "name">): string[] {
  const words = wordsOf(coverMark).slice(0, 2);
  if (words.length === 0) return [wordsOf(name)[0] ?? "—"];
  return shouldKeepOneLine(words) ? [words.join(" ")] : words;
}

export const coverLines = (lexicon: ShelfLexicon, myWordbookCode = MY_WORDBOOK_CODE): string[] =>
  lexicon.code === myWordbookCode ? [lexicon.coverMark?.trim() || MY_MARK] : coverMarkSegments(lexicon);

export function markFontSize(lines: string[]): number {
  const longest = Math.max(...lines.map(({ length }) => length));
  const [short, middle, small] = lines.length === 1 ? [LARGEST, 16, 14] : [14, 13, 11];
  const fits = lines.length === 1 ? 4 : 5;
  const usual = longest <= fits ? short : longest === fits + 1 ? middle : small;
  const width = Math.max(...lines.map(markEmWidth));
  return width > 0 ? Math.max(SMALLEST, Math.min(usual, Math.floor(WIDTH / width))) : usual;
}

export const markLineHeight = (fontSize: number): number => Math.round(fontSize * 1.12);
