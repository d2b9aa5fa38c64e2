/** How wide a bold letter is on average, as a share of its size. */
const LETTER = 0.6;
const LEAST = 16;

/** Letters shrink before a word is broken into two lines. Only several words may stand on several. */
export function fittingSize(text: string, wanted: number, room: number): number {
  const longest = Math.max(...text.split(/\s+/).map((word) => word.length));
  return Math.min(wanted, Math.max(room / (longest * LETTER), LEAST));
}
