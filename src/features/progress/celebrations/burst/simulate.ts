export type GlyphShape = "shell" | "star" | "nm" | "sparkle";
export type ParticleShape = GlyphShape | "rect" | "circle" | "drop" | "bubble" | "fan" | "diamond" | "ring";

/** A particle before its flight. Speeds are points a step, turns radians a step. */
export interface ParticleSeed {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** what each step adds to `vy`; a negative one lets it rise */
  g: number;
  drag: number;
  rot: number;
  vr: number;
  size: number;
  color: string;
  shape: ParticleShape;
  /** milliseconds, as everything below */
  life: number;
  delay: number;
  /** how far it sways at each step, how fast, and from where on */
  wob: number;
  ws: number;
  ph: number;
}

/** The flight of a particle in a few keyframes. Times count from the start of its burst. */
export interface ParticleTrack {
  key: string;
  shape: ParticleShape;
  color: string;
  size: number;
  times: number[];
  xs: number[];
  ys: number[];
  /** degrees */
  rots: number[];
  /** How it turns over: the height it shows, negative from behind. Only of paper. */
  flipTimes?: number[];
  flips?: number[];
  start: number;
  end: number;
}

export const SIM_STEP_MS = 1000 / 60;
const KEYFRAME_MS = 130;
const LEAST_STEPS = 3;

const degrees = (radians: number) => (radians * 180) / Math.PI;

/** The whole flight, worked out once. Who falls below the floor is gone; who hardly flew is not worth showing. */
export function simulate(seed: ParticleSeed, floor: number | undefined, key: string): ParticleTrack | null {
  const { g, drag, vr, life, delay, wob, ws, ph, shape, color, size } = seed;
  let { x, y, vx, vy, rot } = seed;
  const isBelow = () => floor !== undefined && y > floor;
  if (isBelow()) return null;

  let heading = Math.atan2(vy, vx);
  const path = [{ x, y, rot, heading }];
  const steps = Math.max(2, Math.ceil(life / SIM_STEP_MS));
  for (let step = 1; step <= steps; step += 1) {
    vx *= drag;
    vy = vy * drag + g;
    x += vx + (wob && Math.sin(step * SIM_STEP_MS * ws + ph) * wob);
    y += vy;
    rot += vr;
    if (isBelow()) break;
    // The short way round, or the particle would spin where its heading passes half a turn.
    const next = Math.atan2(vy, vx);
    heading = next + 2 * Math.PI * Math.round((heading - next) / (2 * Math.PI));
    path.push({ x, y, rot, heading });
  }
  const last = path.length - 1;
  if (last < LEAST_STEPS) return null;

  const wanted = Math.ceil((last * SIM_STEP_MS) / KEYFRAME_MS);
  const intervals = Math.min(last, Math.max(6, Math.min(24, wanted)));
  const kept = Array.from({ length: intervals + 1 }, (_, index) => Math.round((index * last) / intervals));
  const points = path.filter((_, index) => kept.includes(index));
  const timeOf = (index: number) => delay + index * SIM_STEP_MS;
  const turn = ({ rot, heading }: (typeof path)[number]) => {
    if (shape === "sparkle") return 0;
    // The point of a drop is its upper left corner, and leads.
    return shape === "drop" ? degrees(heading) + 135 : degrees(rot);
  };
  return {
    key,
    shape,
    color,
    size,
    times: kept.map(timeOf),
    xs: points.map((point) => point.x),
    ys: points.map((point) => point.y),
    rots: points.map(turn),
    ...(shape === "rect" && flipsOf(last, ph, timeOf)),
    start: delay,
    end: timeOf(last),
  };
}

function flipsOf(last: number, ph: number, timeOf: (index: number) => number) {
  const sampled = Array.from({ length: Math.floor(last / 4) + 1 }, (_, index) => 4 * index);
  if (last % 4 !== 0) sampled.push(last);
  return {
    flipTimes: sampled.map(timeOf),
    flips: sampled.map((index) => Math.cos(index * SIM_STEP_MS * 0.012 + ph)),
  };
}
