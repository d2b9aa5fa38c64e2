/** The size of the title in points, and the width of a line beside the tutor. */
const FONT_SIZE = 30;
const LINE_WIDTH = 209;

const SEPARATORS = "：:·・—–";

export const isCjk = (character: string): boolean => /^[\u4E00-\u9FFF\u3400-\u4DBF]/.test(character);

/** In hundredths of the font size. */
function widthOf(character: string): number {
  if (character === " ") return 28;
  if (isCjk(character)) return 100;
  if (/[0-9]/.test(character)) return 56;
  return "·:：".includes(character) ? 50 : 52;
}

/** Close enough to choose where a title breaks, long before anything is drawn. */
export const estimateTitleWidth = (text: string): number =>
  ([...text].reduce((width, character) => width + widthOf(character), 0) * FONT_SIZE) / 100;

const fits = (text: string) => estimateTitleWidth(text) <= LINE_WIDTH;

interface Split {
  head: string;
  tail: string;
}

/** The best of the positions, whose character is left out: both lines fit, or at least the first; then the longest first line. */
export function pickTitleSplit(text: string, positions: number[]): Split | undefined {
  let best: (Split & { tailFits: boolean; width: number }) | undefined;
  for (const position of positions) {
    const head = text.slice(0, position).trim();
    const tail = text.slice(position + 1).trim();
    if (!head || !tail || !fits(head)) continue;
    const split = { head, tail, tailFits: fits(tail), width: estimateTitleWidth(head) };
    const isBetter = !best || (split.tailFits === best.tailFits ? split.width > best.width : split.tailFits);
    if (isBetter) best = split;
  }
  return best && { head: best.head, tail: best.tail };
}

const positionsWhere = (text: string, isWanted: (position: number) => boolean): number[] =>
  Array.from({ length: text.length }, (_, position) => position).filter(isWanted);

/** Chinese has no spaces: it breaks in the middle. */
function splitBetweenCjk(text: string): Split | undefined {
  const splits = positionsWhere(text, (at) => at > 0 && isCjk(text[at - 1] ?? "") && isCjk(text[at] ?? ""))
    .map((at) => ({ head: text.slice(0, at), tail: text.slice(at) }))
    .filter(({ head, tail }) => fits(head) && fits(tail));
  const unevenness = ({ head, tail }: Split) => Math.abs(estimateTitleWidth(head) - estimateTitleWidth(tail));
  return splits.sort((a, b) => unevenness(a) - unevenness(b))[0];
}

/** At most two lines that stand clear of the tutor. What cannot be broken stays whole and is left to the view. */
export function splitLessonTitle(title?: string | null): string[] {
  const text = (title ?? "").trim();
  if (!text) return [];
  if (fits(text)) return [text];
  const split =
    pickTitleSplit(
      text,
      positionsWhere(text, (at) => SEPARATORS.includes(text[at] ?? "")),
    ) ??
    pickTitleSplit(
      text,
      positionsWhere(text, (at) => text[at] === " "),
    ) ??
    splitBetweenCjk(text);
  return split ? [split.head, split.tail] : [text];
}

const SMALLEST = 0.8;
const SCALES = [1, 0.95, 0.9, 0.85, SMALLEST];

/** In hundredths of the font size, as the heavy letters of a title are drawn. */
function drawnWidthOf(character: string): number {
  if (character === " ") return 26;
  if (/[iljI.,:;!|·'’-]/.test(character)) return 31;
  if (/[ftr()]/.test(character)) return 43;
  if (/[csz0-9]/.test(character)) return 55;
  if (/[mwMW—]/.test(character)) return 95;
  if (/[\u3000-\u9FFF\uAC00-\uD7AF\uFF00-\uFFEF]/.test(character)) return 100;
  return /\p{Lu}/u.test(character) ? 72 : 63;
}

export const drawnWidth = (text: string, fontSize = FONT_SIZE): number =>
  ([...text].reduce((width, character) => width + drawnWidthOf(character), 0) * fontSize) / 100;

const fitsAt = (scale: number, width: number) => (text: string) => drawnWidth(text) * scale <= width;

/** Two rows of much the same width, broken at a separator where there is one: that never ends a row. */
function breakInTwo(text: string, width: number): string[] | undefined {
  const breaksAt = (isWanted: (at: number) => boolean, left: number) =>
    positionsWhere(text, (at) => at > 0 && isWanted(at))
      .map((at) => [text.slice(0, at).trim(), text.slice(at + left).trim()])
      .filter((rows) => rows.every((row) => row && fitsAt(SMALLEST, width)(row)));
  const atSeparators = breaksAt((at) => SEPARATORS.includes(text[at] ?? ""), 1);
  const elsewhere = breaksAt(
    (at) => text[at] === " " || (isCjk(text[at - 1] ?? "") && isCjk(text[at] ?? "")),
    0,
  );
  const widest = (rows: string[]) => Math.max(...rows.map((row) => drawnWidth(row)));
  return (atSeparators.length > 0 ? atSeparators : elsewhere).sort((a, b) => widest(a) - widest(b))[0];
}

export interface FittedTitle {
  rows: string[];
  scale: number;
}

/**
 * The rows of a title in a column, and how much smaller it is drawn. It shrinks where that saves a row; else its last
 * line takes two. What is longer still is left to the view.
 */
export function fitTitle(lines: string[], width: number): FittedTitle {
  const last = lines.at(-1) ?? "";
  const broken = fitsAt(SMALLEST, width)(last) ? undefined : breakInTwo(last, width);
  const rows = broken ? [...lines.slice(0, -1), ...broken] : lines;
  return { rows, scale: SCALES.find((scale) => rows.every(fitsAt(scale, width))) ?? SMALLEST };
}
