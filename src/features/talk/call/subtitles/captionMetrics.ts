// The newest line of the captions stands largest; those before it shrink step by step.

export const SPLIT_CAPTION = {
  aiFocal: 20,
  userFocal: 16,
  aiFocalLeading: 1.375,
  userFocalLeading: 1.6,
  historyLeading: 1.5,
  /** lost with every step back from the newest line, down to the smallest */
  shrinkStep: 0.13,
  shrinkMin: 0.62,
} as const;

/** Letters are smaller where the captions stand below the tutor. */
export const SPLIT_STACKED_TEXT_FACTOR = 0.9;

/** The veil behind captions that lie over the tutor. */
export const SPLIT_CAPTION_SCRIM = {
  /** how far it reaches above the captions */
  lift: 56,
  /** the way in from its top, and out to its bottom */
  ramp: 48,
  edge: 28,
  alpha: 0.65,
  side: 0.18,
  /** how far it may reach above the room of the captions */
  ceil: 36,
} as const;

const rounded = (value: number, digits: number) => Math.round(value * 10 ** digits) / 10 ** digits;
const positive = (value: number) => (Number.isFinite(value) ? Math.max(0, value) : 0);

export const splitTextScale = (scale: number, mode: string): number =>
  mode === "stacked" ? rounded(scale * SPLIT_STACKED_TEXT_FACTOR, 3) : scale;

/** How much smaller a line is so many steps back from the newest. */
export const splitCaptionShrink = (depth: number): number =>
  Math.max(SPLIT_CAPTION.shrinkMin, 1 - SPLIT_CAPTION.shrinkStep * positive(depth));

export function splitCaptionSize(role: string, depth: number): { fontSize: number; lineHeight: number } {
  const isNewest = Math.max(0, depth) === 0;
  const isTutor = role === "ai";
  const focal = isTutor ? SPLIT_CAPTION.aiFocal : SPLIT_CAPTION.userFocal;
  const focalLeading = isTutor ? SPLIT_CAPTION.aiFocalLeading : SPLIT_CAPTION.userFocalLeading;
  const fontSize = isNewest
    ? focal
    : rounded(Math.min(focal, SPLIT_CAPTION.aiFocal * splitCaptionShrink(depth)), 1);
  return {
    fontSize,
    lineHeight: rounded(fontSize * (isNewest ? focalLeading : SPLIT_CAPTION.historyLeading), 1),
  };
}

/** Where the veil begins for captions that begin at `top`, both from the top of the captions' room. */
export const splitCaptionScrimTop = (top: number): number =>
  Math.max(top - SPLIT_CAPTION_SCRIM.lift, -SPLIT_CAPTION_SCRIM.ceil);

interface CaptionScrim {
  height: number;
  /** from its top to its bottom */
  stops: { offset: number; alpha: number }[];
}

export function splitCaptionScrim(contentHeight: number): CaptionScrim {
  const { lift, ramp, edge, alpha } = SPLIT_CAPTION_SCRIM;
  const height = lift + positive(contentHeight) + edge;
  const stop = (place: number, strength: number) => ({
    offset: rounded(place / height, 4),
    alpha: rounded(alpha * strength, 3),
  });
  return {
    height,
    stops: [
      ...[0, 0.25, 0.5, 0.75, 1].map((t) => stop(ramp * t, t * t * (3 - 2 * t))),
      stop(height - edge, 1),
      stop(height - edge / 2, 0.4),
      stop(height, 0),
    ],
  };
}
