import { SPLIT_CAPTION_SCRIM } from "./captionMetrics";

/** Of a line or of the block that holds all of them, in whatever holds it. */
export interface Place {
  top: number;
  height: number;
}

/** Less than this is a layout's own unrest. */
const UNREST = 0.5;

export const isSamePlace = (known: Place | undefined, { top, height }: Place): boolean =>
  known !== undefined && Math.abs(known.top - top) < UNREST && Math.abs(known.height - height) < UNREST;

interface Anchoring {
  /** where the newest line's middle comes to rest, as a share of the height */
  anchor: number | null | undefined;
  areaHeight: number;
  blockHeight: number;
  newest: Place | undefined;
  paddingBottom: number;
}

/** The room under the lines that lifts the newest one to its place. */
export function anchorSpace({ anchor, areaHeight, blockHeight, newest, paddingBottom }: Anchoring): number {
  if (anchor == null || !newest || areaHeight <= 0 || blockHeight <= 0) return 0;
  const below = blockHeight - (newest.top + newest.height / 2);
  return Math.max(0, Math.round(areaHeight - paddingBottom - anchor * areaHeight - below));
}

/** Whether the newest line, whose top is given for an unscrolled column, lies over the tutor. */
export const isOverTeacher = (top: number, scrolled: number, overlap: number, areaHeight: number): boolean =>
  top - scrolled < overlap * areaHeight - 4;

/** The veil's shift while the column scrolls: it goes along, up to its highest place. */
export function scrimShift(top: number) {
  const { lift, ceil } = SPLIT_CAPTION_SCRIM;
  const stop = top - lift + ceil;
  return {
    inputRange: [stop - 1, stop],
    outputRange: [1 - ceil, -ceil],
    extrapolateLeft: "extend" as const,
    extrapolateRight: "clamp" as const,
  };
}
