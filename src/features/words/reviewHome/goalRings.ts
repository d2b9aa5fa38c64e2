export const STROKE_WIDTH = 20;
const GAP = 4;

export const hasGoal = (total: number): boolean => total > 0;

export const ratioOf = (done: number, total: number): number =>
  total > 0 ? Math.min(1, Math.max(0, done / total)) : 0;

/** The radius of the ring for what is repeated, and of the one for new words inside it. */
export function ringRadii(size: number, strokeWidth = STROKE_WIDTH) {
  const outer = (size - strokeWidth) / 2;
  return { outer, inner: outer - strokeWidth - GAP };
}
