/** Where the lesson board of a call is in the window. */
export interface BoardRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface BoardBurst {
  origin: { x: number; y: number };
  band?: { top: number; bottom: number };
}

/** A burst starts on the lesson board, and rises above one that lies in the lower half of the screen. */
export function placeBoardBurst(
  board: BoardRect | null | undefined,
  screenHeight: number,
  fallback: BoardBurst["origin"],
): BoardBurst {
  if (!board) return { origin: fallback };
  const { x, y, width, height } = board;
  const origin = { x: x + width / 2, y: y + height * 0.4 };
  if (y + height / 2 < screenHeight / 2) return { origin };
  return { origin, band: { top: Math.max(0, y - 0.6 * height), bottom: y + height } };
}
