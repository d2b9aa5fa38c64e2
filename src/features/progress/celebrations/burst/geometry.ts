import type { EmittedBurst } from "@/features/progress/celebrations/createCelebrationService";

/** The window that the sizes and speeds are made for. */
const REFERENCE_WIDTH = 282;
const REFERENCE_HEIGHT = 622;
/** How far down a burst at the top reaches when it has no band, as a share of the window. */
const TOP_BAND_FLOOR = 0.48;

export interface BurstGeometry {
  W: number;
  H: number;
  /** what speeds are multiplied with, so that a path covers the same share of any window */
  k: number;
  /** the same for the size of particles */
  sk: number;
  /** and of whoever leaps */
  dk: number;
  /** particles vanish below it */
  maxY?: number;
  bandTop: number;
}

const bounded = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

type Place = Pick<EmittedBurst, "region" | "band" | "origin">;

export function burstGeometry({ region, band }: Place, W: number, H: number): BurstGeometry {
  const k = H / REFERENCE_HEIGHT;
  return {
    W,
    H,
    k,
    sk: bounded(Math.sqrt(k), 1, 1.25),
    dk: bounded(W / REFERENCE_WIDTH, 1, 1.25),
    ...(region === "top"
      ? { maxY: band?.bottom ?? TOP_BAND_FLOOR * H, bandTop: band?.top ?? 0 }
      : { bandTop: 0 }),
  };
}

/** Where a burst starts; within a band it leaves itself some room to fall. */
export function burstOrigin({ origin }: Place, { W, H, maxY, bandTop }: BurstGeometry) {
  const { x, y } = origin ?? { x: W / 2, y: 0.25 * H };
  return { x, y: maxY === undefined ? y : bounded(y, bandTop, bandTop + 0.875 * (maxY - bandTop)) };
}
