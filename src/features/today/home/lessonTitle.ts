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
/** Letters are wider than estimated now and then; a line that is cut is worse than one that is a little small. */
const MARGIN = 1.06;

/** How many lines a text takes at this width. Words stay whole, Chinese breaks anywhere. */
function countLines(text: string, width: number): number {
  let lines = 1;
  let used = 0;
  for (const piece of text.match(/[\u3400-\u9FFF]|[^\s\u3400-\u9FFF]+\s*/g) ?? []) {
    const needed = estimateTitleWidth(piece.trimEnd()) * MARGIN;
    if (used > 0 && used + needed > width) {
      lines += 1;
      used = 0;
    }
    used += estimateTitleWidth(piece) * MARGIN;
  }
  return lines;
}

/** How much smaller a title is drawn, so that nothing is cut and no word is left alone on a line of its own. */
export function titleScale(lines: string[], width: number): number {
  const scales = lines.map((line, index) => {
    const allowed = titleLineLimit(lines, index);
    const reachable = Math.min(allowed, countLines(line, width / SMALLEST));
    return SCALES.find((scale) => countLines(line, width / scale) <= reachable) ?? SMALLEST;
  });
  return Math.min(1, ...scales);
}

/** Of two lines only the second may wrap. */
export const titleLineLimit = (lines: string[], index: number): number =>
  lines.length > 1 && index === 0 ? 1 : 2;
