// Shapes of the figure as parts of an SVG. All lines have the same ink and the same width.

/** A third value makes a corner of a point that would else be rounded. */
export type Point = readonly [x: number, y: number, corner?: unknown];

/** Points as text: "0,10 20,30!", where "!" makes a corner. */
export type Points = string | readonly Point[];

export const INK = "#123A2C";
export const WHITE = "#FFFFFF";
export const CORAL = "#F0806C";
export const LINE = 6;

const rounded = (places: number) => (value: number) => Math.round(value * places) / places;
export const n1 = rounded(10);
export const n2 = rounded(100);
export const n3 = rounded(1000);

export const parse = (points: Points): readonly Point[] =>
  typeof points !== "string"
    ? points
    : points.split(" ").map((text) => {
        const [x, y] = text.replace("!", "").split(",").map(Number) as [number, number];
        return [x, y, text.endsWith("!")];
      });

/** A point of a curve's handle: from `p`, in the direction from `a` to `b`. */
function handle(p: Point, a: Point, b: Point, length: number) {
  const [dx, dy] = [b[0] - a[0], b[1] - a[1]];
  const distance = Math.hypot(dx, dy) || 1;
  return `${n1(p[0] + (dx * length) / distance)} ${n1(p[1] + (dy * length) / distance)}`;
}

/** The outline of a closed (or open) curve through points. */
export function curve(through: Points, isOpen = false): string {
  const points = parse(through);
  const { length } = points;
  const at = (index: number) => points[(index + length) % length] as Point;
  const isFree = (index: number) => at(index)[2] || (isOpen && (index === 0 || index === length - 1));
  let d = `M${n1(at(0)[0])} ${n1(at(0)[1])}`;
  for (let index = 0; index < (isOpen ? length - 1 : length); index += 1) {
    const [from, to] = [at(index), at(index + 1)];
    const reach = Math.hypot(to[0] - from[0], to[1] - from[1]) * 0.36;
    const leaving = isFree(index)
      ? handle(from, from, to, reach * 0.6)
      : handle(from, at(index - 1), to, reach);
    const arriving = isFree(index + 1)
      ? handle(to, from, to, -reach * 0.6)
      : handle(to, from, at(index + 2), -reach);
    d += `C${leaving} ${arriving} ${n1(to[0])} ${n1(to[1])}`;
  }
  return isOpen ? d : `${d}Z`;
}

/** The other half of an outline that begins and ends on the middle line. */
export const mirrored = (half: readonly Point[]): Point[] => [
  ...half,
  ...half
    .filter(([x]) => x !== 0)
    .reverse()
    .map(([x, y, corner]): Point => [-x, y, corner]),
];

type Attributes = Record<string, string | number>;

export const path = (d: string, fill = "none", more: Attributes = {}): string => {
  const others = Object.entries(more).map(([name, value]) => ` ${name}="${value}"`);
  return `<path d="${d}" fill="${fill}"${others.join("")}/>`;
};

export const shape = (points: Points, fill: string, more?: Attributes) => path(curve(points), fill, more);

/** "cut" is left out of the figure's silhouette. */
export const stroke = (points: Points, color: string, width = LINE, more: Attributes = {}) =>
  path(curve(points, true), "none", { stroke: color, "stroke-width": width, class: "cut", ...more });

export const flat = { stroke: "none" };

/** The outline of a line, which is wider where the figure has its rim. */
export const outline = (width: number) => ({ style: `stroke-width:calc(${width + LINE}px + var(--line))` });

export const tube = (points: Points, width: number, color: string, name = "cut") =>
  path(curve(points, true), "none", { ...outline(width), class: name }) +
  stroke(points, color, width, { class: name });

/** of hair, which belongs to the silhouette */
export const lock = (points: Points, width: number, color: string) => tube(points, width, color, "lock");

/** Arcs that bulge outwards from one point to the next. */
export function curls(through: Points, bulge = 0.56, isOpen = false): string {
  const points = parse(through);
  const ends = isOpen ? points.slice(1) : [...points.slice(1), points[0] as Point];
  const arcs = ends.map(([x, y], index) => {
    const [px, py] = points[index] as Point;
    const radius = n1(Math.hypot(x - px, y - py) * bulge);
    return `A${radius} ${radius} 0 0 1 ${n1(x)} ${n1(y)}`;
  });
  const [x, y] = points[0] as Point;
  return `M${x} ${y}${arcs.join("")}${isOpen ? "" : "Z"}`;
}

/** Points around an oval. */
export const ring = (cx: number, cy: number, rx: number, ry: number, count: number, turn = 0) =>
  Array.from({ length: count }, (_, index): Point => {
    const angle = turn + (index / count) * Math.PI * 2;
    return [cx + Math.cos(angle) * rx, cy + Math.sin(angle) * ry];
  });

/** Something at both sides; `side` is -1 at the left. */
export const bothSides = (draw: (side: -1 | 1) => string) => draw(-1) + draw(1);
