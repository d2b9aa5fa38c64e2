export const lerp = (from: number, to: number, share: number) => from + (to - from) * share;

export const clamp = (value: number, low = 0, high = 1) => Math.min(high, Math.max(low, value));

/** From 0 to 1, slow at both ends. */
export function ease(share: number): number {
  const k = clamp(share);
  return k * k * (3 - 2 * k);
}

/** From 0 up to 1 and back. */
export const hump = (share: number) => Math.sin(clamp(share) * Math.PI);

/** Wanders between -1 and 1, and never quite the same way. */
export const noise = (t: number, seed: number) =>
  Math.sin(t * 0.71 + seed) * 0.5 +
  Math.sin(t * 1.13 + seed * 2.3) * 0.3 +
  Math.sin(t * 1.93 + seed * 4.1) * 0.2;

/** The same number gives the same chance, so that a moment can be drawn again. */
export const createChance = (seed: number) => (number: number) => {
  const x = Math.sin(number * 12.9898 + seed * 78.233) * 43758.5453;
  return x - Math.floor(x);
};
