import { spacing } from "@/theme/tokens";
import { WHEAT_EAR_ASPECT } from "./WheatEar";

const SIZES = [32, 28, 25, 22, 20, 18];
const SMALLEST = 18;
const WIDEST = 560;

export const EAR_GAP = 8;
export const earHeight = (titleSize: number) => Math.round(titleSize * 1.05);
/** What an ear takes beside the selected title, at the largest size. */
export const SIDE_RESERVE = EAR_GAP + Math.round(32 * 1.05 * WHEAT_EAR_ASPECT);

/** How wide a label is, about, in multiples of its font size. */
export function estimateEm(label: string): number {
  return [...label].reduce((sum, character) => sum + emOf(character), 0);
}

function emOf(character: string): number {
  if (character === " ") return 0.3;
  if ((character.codePointAt(0) ?? 0) > 11904) return 1;
  if ("mwMW".includes(character)) return 0.88;
  if ("iltjfrI.,:;'!|()[]".includes(character)) return 0.3;
  return /[A-Z]/.test(character) ? 0.68 : 0.56;
}

/** The largest size in which every title fits between the ears. */
export function titleSizeFor(labels: string[], width: number): number {
  const available = Math.min(width, WIDEST) - 2 * spacing.lg - 2 * SIDE_RESERVE;
  const widest = Math.max(...labels.map(estimateEm));
  return SIZES.find((size) => widest * size <= available) ?? SMALLEST;
}

/** A title's place on the ring: 0 in the middle, above it to the right, below it to the left. */
export function ringDelta(index: number, selected: number, count: number): number {
  const delta = (((index - selected) % count) + count) % count;
  return delta > count / 2 ? delta - count : delta;
}
