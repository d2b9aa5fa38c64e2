/** In the whole view of the call, from its upper left corner. */
export interface Point {
  x: number;
  y: number;
}

export interface ScreenRect {
  left: number;
  top: number;
  width: number;
  height: number;
}

interface Box extends Point {
  w: number;
  h: number;
}

export interface BottomGeometryInput {
  zoneW: number;
  zoneH: number;
  screenRect: ScreenRect;
  /** how far the projector stands from the right and the bottom edge */
  deviceAnchor: { right: number; bottom: number };
  deviceW: number;
  deviceH: number;
  screenRadius: number;
  /** where the lens sits in the projector */
  lensOffset: Point;
}

export type ProjectorGeometry = ReturnType<typeof computeBottomProjectorGeometry>;

/** Where the projector stands, and the light that it throws on the board. */
export function computeBottomProjectorGeometry(input: BottomGeometryInput) {
  const { zoneW, zoneH, screenRect, deviceAnchor, deviceW, deviceH, screenRadius, lensOffset } = input;
  const { left, top, width, height } = screenRect;
  const device = {
    left: zoneW - deviceAnchor.right - deviceW,
    top: zoneH - deviceAnchor.bottom - deviceH,
    width: deviceW,
    height: deviceH,
  };
  const lens = { x: device.left + lensOffset.x, y: device.top + lensOffset.y };
  const board = { x: left, y: top, w: width, h: height };
  const outline = beamOutlineRounded(lens, board, screenRadius).map(roundPt);
  const isThrown = width > 0 && height > 0 && !contains(board, lens);
  const distances = outline.slice(1).map(({ x, y }) => Math.hypot(x - lens.x, y - lens.y));
  return {
    screenStyle: { top, height, left, width },
    screenW: Math.max(0, width),
    screenH: height,
    device,
    lens: { cx: lens.x, cy: lens.y },
    beam: {
      hull: isThrown ? convexHull([lens, ...roundedRectPoints(board, screenRadius)]).map(roundPt) : [],
      reach: outline.length ? Math.max(1, ...distances) : 0,
      svgW: zoneW,
      svgH: zoneH,
    },
  };
}

/** The outline of a board with round corners, clockwise from the left end of its upper left one. */
export function roundedRectPoints({ x, y, w, h }: Box, radius: number, segments = 6): Point[] {
  const r = Math.max(0, Math.min(radius, w / 2, h / 2));
  const corners = [
    { cx: x + r, cy: y + r, start: Math.PI },
    { cx: x + w - r, cy: y + r, start: 1.5 * Math.PI },
    { cx: x + w - r, cy: y + h - r, start: 0 },
    { cx: x + r, cy: y + h - r, start: 0.5 * Math.PI },
  ];
  return corners.flatMap(({ cx, cy, start }) =>
    Array.from({ length: segments + 1 }, (_, step) => {
      const angle = start + (Math.PI / 2) * (step / segments);
      return { x: cx + r * Math.cos(angle), y: cy + r * Math.sin(angle) };
    }),
  );
}

/** Above 0 when the way from `o` over `a` to `b` turns left. */
export const cross = (o: Point, a: Point, b: Point): number =>
  (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x);

/** The tightest shape without dents around the points; it keeps the very same ones. */
export function convexHull(points: readonly Point[]): Point[] {
  const sorted = [...points].sort((one, other) => one.x - other.x || one.y - other.y);
  const chain = (along: readonly Point[]) => {
    const kept: Point[] = [];
    for (const point of along) {
      for (;;) {
        const [before, last] = kept.slice(-2);
        if (!before || !last || cross(before, last, point) > 0) break;
        kept.pop();
      }
      kept.push(point);
    }
    return kept.slice(0, -1);
  };
  return [...chain(sorted), ...chain(sorted.toReversed())];
}

const contains = ({ x, y, w, h }: Box, point: Point) =>
  x < point.x && point.x < x + w && y < point.y && point.y < y + h;

/** The lens, and the side of the board that faces it. */
export function beamOutlineRounded(lens: Point, board: Box, radius: number): Point[] {
  if (board.w <= 0 || board.h <= 0 || contains(board, lens)) return [];
  const edge = roundedRectPoints(board, radius);
  const hull = convexHull([lens, ...edge]);
  const place = hull.indexOf(lens);
  if (place < 0 || hull.length < 3) return [];
  const from = edge.indexOf(hull[(place + 1) % hull.length] as Point);
  const to = edge.indexOf(hull[(place + hull.length - 1) % hull.length] as Point);
  if (from < 0 || to < 0) return [];

  const walk = (step: 1 | -1) => {
    const way = [edge[from] as Point];
    for (let at = from; at !== to; ) {
      at = (at + step + edge.length) % edge.length;
      way.push(edge[at] as Point);
    }
    return way;
  };
  const forward = walk(1);
  const isNear = !forward.slice(1, -1).some((point) => hull.includes(point));
  return [lens, ...(isNear ? forward : walk(-1))];
}

export const roundPt = ({ x, y }: Point): Point => ({
  x: Math.round(x * 100) / 100,
  y: Math.round(y * 100) / 100,
});

/** As drawings take a polygon. */
export const formatBeamPoints = (points: readonly Point[]): string =>
  points.map(({ x, y }) => `${x},${y}`).join(" ");
