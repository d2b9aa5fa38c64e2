export const MAX_BARS = 81;
const MIN_BARS = 11;
const BAR_PITCH = 6;
const GAP = 3;

/** An odd number of bars, so that one stands in the middle. */
export function barCountFor(width: number): number {
  if (width <= 0) return 0;
  const count = Math.min(MAX_BARS, Math.max(MIN_BARS, Math.floor((width + GAP) / BAR_PITCH)));
  return count % 2 === 0 ? count - 1 : count;
}

/** From 0 in the middle to 1 at the ends. */
const remoteness = (index: number, middle: number) => Math.abs(index - middle) / middle;

export const barOpacity = (index: number, count: number): number =>
  1 - 0.45 * remoteness(index, (count - 1) / 2) ** 1.6;

export const RESTING_SCALE = 0.14;

/** Each level starts in the middle and travels outwards. */
export function createPttWave(count: number) {
  const middle = (count - 1) / 2;
  const history: number[] = new Array(middle + 1).fill(0);
  let smoothed = 0;
  let tick = 0;
  return (level: number): number[] => {
    const heard = Math.min(1, Math.max(0, level));
    smoothed += (heard - smoothed) * (heard > smoothed ? 0.6 : 0.28);
    history.pop();
    history.unshift(smoothed ** 0.7);
    tick += 1;
    return Array.from({ length: count }, (_, index) => {
      const far = remoteness(index, middle);
      const past = history[Math.abs(index - middle)] ?? 0;
      const ripple = 0.8 + 0.2 * Math.sin(1.9 * index + 0.35 * tick);
      return RESTING_SCALE + (1 - RESTING_SCALE) * past * (1 - 0.45 * far ** 2) * ripple;
    });
  };
}
