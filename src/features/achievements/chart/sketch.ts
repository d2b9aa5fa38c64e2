/** The chart lies in a space 100 wide and 60 high. Every shape has a seed of its own, so that it always looks the same. */
export type Point = readonly [x: number, y: number];

export interface ChartSketch {
  islands: [string, string];
  islandShades: [string, string];
  waves: [string, string];
  /** Empty until a stop after the first is marked. */
  routeDone: string;
  routeTodo: string;
  /** Shows the way on from the last marked stop. */
  arrow: string;
  fogLine: string;
  /** one for each clue */
  pins: Point[];
}

/** A full turn, as the chart was first drawn with it. */
const TURN = 6.2832;

/** Numbers between 0 and 1, the same ones for the same seed on every device. */
function lcg(seed: number): () => number {
  let state = seed || 1;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

/** Draws along the points as an unsteady hand would. */
export function wobble(points: readonly Point[], seed: number, amplitude = 0.55, step = 2.6): Point[] {
  const draw = lcg(seed);
  const drawn: Point[] = [];
  let from: Point | undefined;
  for (const to of points) {
    if (from) {
      const [x, y] = from;
      const [dx, dy] = [to[0] - x, to[1] - y];
      const length = Math.hypot(dx, dy) || 1;
      const count = Math.max(1, Math.round(length / step));
      for (let index = 0; index < count; index++) {
        const along = index / count;
        const aside = ((draw() - 0.5) * 2 * amplitude) / length;
        drawn.push([x + along * dx - aside * dy, y + along * dy + aside * dx]);
      }
    }
    from = to;
  }
  return from ? [...drawn, from] : [];
}

export const polyd = (points: readonly Point[]): string =>
  `M${points.map(([x, y]) => `${x.toFixed(2)} ${y.toFixed(2)}`).join(" L")}`;

/** A smooth way through all points. */
export function wobblyRoute(points: readonly Point[], seed: number, amplitude = 0.45): string {
  const last = points.at(-1);
  if (points.length < 2 || !last) return "";
  const samples = points.slice(1).flatMap((to, index) => {
    const from = points[index] ?? to;
    const before = points[index - 1] ?? from;
    const after = points[index + 2] ?? to;
    return [0, 0.2, 0.4, 0.6, 0.8].map((t): Point => {
      const curve = (axis: 0 | 1) => {
        const [p0, p1, p2, p3] = [before[axis], from[axis], to[axis], after[axis]];
        const bend = (2 * p0 - 5 * p1 + 4 * p2 - p3) * t ** 2 + (3 * p1 - p0 - 3 * p2 + p3) * t ** 3;
        return 0.5 * (2 * p1 + (p2 - p0) * t + bend);
      };
      return [curve(0), curve(1)];
    });
  });
  return polyd(wobble([...samples, last], seed, amplitude, 1.6));
}

/** The outline of an island. */
export function blobd(
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  seed: number,
  jitter = 0.16,
  segments = 12,
): string {
  const draw = lcg(seed);
  const outline = Array.from({ length: segments + 2 }, (_, index): Point => {
    const angle = ((index % segments) / segments) * TURN;
    const scale = 1 + (draw() - 0.5) * 2 * jitter;
    return [cx + Math.cos(angle) * rx * scale, cy + Math.sin(angle) * ry * scale];
  });
  return polyd(wobble(outline, seed + 13, 0.3, 1.8));
}

/** A ring drawn by hand: the pen runs on past its start. */
export function sketchCircled(cx: number, cy: number, r: number, seed: number): string {
  const draw = lcg(seed);
  const ring = Array.from({ length: 25 }, (_, index): Point => {
    const angle = -1.2 + (index / 24) * TURN * 1.22;
    const radius = r * (1 + (draw() - 0.5) * 0.15);
    return [cx + Math.cos(angle) * radius, cy + Math.sin(angle) * radius];
  });
  return polyd(wobble(ring, seed + 7, 0.2, 1.4));
}

export function chartPinPos(index: number, count: number): Point {
  const along = count > 1 ? index / (count - 1) : 0;
  return [7 + along * 79, 30 + 14 * Math.sin(1.9 * index + 0.6)];
}

/** Past the last stop the way goes on into the fog. */
const TAIL: readonly [Point, Point] = [
  [93, 30],
  [97, 36],
];

/** `last` is the index of the last stop that is marked, -1 when none is. */
export function buildChartSketch(count: number, last: number): ChartSketch {
  const pins = Array.from({ length: count }, (_, index) => chartPinPos(index, count));
  const marked = pins[last];
  return {
    ...SCENERY,
    pins,
    routeDone: last > 0 ? wobblyRoute(pins.slice(0, last + 1), 31, 0.28) : "",
    routeTodo: count > 0 ? wobblyRoute([...pins.slice(Math.max(last, 0)), ...TAIL], 32, 0.5) : "",
    arrow: marked ? arrowBetween(marked, pins[last + 1] ?? TAIL[0]) : "",
  };
}

function arrowBetween(from: Point, to: Point): string {
  const distance = Math.hypot(to[0] - from[0], to[1] - from[1]) || 1;
  const [ux, uy] = [(to[0] - from[0]) / distance, (to[1] - from[1]) / distance];
  const tip: Point = [from[0] + 5.2 * ux, from[1] + 5.2 * uy];
  const barb = (side: number): Point => [
    tip[0] - 2 * ux - side * 1.1 * uy,
    tip[1] - 2 * uy + side * 1.1 * ux,
  ];
  return `${polyd(wobble([barb(1), tip], 33, 0.15))} ${polyd(wobble([tip, barb(-1)], 34, 0.15))}`;
}

const SCENERY: Pick<ChartSketch, "islands" | "islandShades" | "waves" | "fogLine"> = {
  islands: [blobd(15, 50, 5.8, 3.4, 5), blobd(62, 8.5, 5, 2.9, 8)],
  islandShades: [
    `${stroke(61, [12.4, 51.8], [14.4, 50.2])} ${stroke(62, [15.4, 52.2], [17.4, 50.6])}`,
    stroke(66, [60, 9.6], [61.8, 8.2]),
  ],
  waves: [wave(30, 7, 75), wave(42, 53.5, 76)],
  fogLine: polyd(
    wobble(
      [
        [73, 4],
        [71.6, 56],
      ],
      44,
      0.8,
    ),
  ),
};

function stroke(seed: number, from: Point, to: Point): string {
  return polyd(wobble([from, to], seed));
}

function wave(x: number, y: number, seed: number): string {
  const crests = [0, 1, 2, 3, 4].map((index): Point => [x + 1.6 * index, index % 2 ? y - 1.2 : y]);
  return polyd(wobble(crests, seed, 0.18, 1.2));
}
