/*
 * Makes the particles of a burst before they fly, as seeds of the kind that simulate turns into
 * tracks. An emitter describes its particles through many, which hands each description to seed to
 * fill in what is missing and to fit speeds and sizes to the window. radial is the general throw,
 * and cannons and splash are put together from it, while rain, bubbles and twinkle go to many
 * directly. Nothing is kept between calls but what random itself may keep, so with a repeatable
 * random the order of draws decides the outcome.
 */
import type { BurstGeometry } from "./geometry";
import { bubbleColor, CELEBRATION_PALETTES, WATER_DROPS } from "./palettes";
import type { ParticleSeed, ParticleShape } from "./simulate";

/**
 * Has to stay below 1, as Math.random does: at 1, oneOf would look past the end of its colours and
 * fall back to white.
 */
export type Random = () => number;
type Range = readonly [from: number, to: number];
/**
 * The shares should add up to 1, since choose compares them with a single draw from 0 to 1.
 */
type Choice<Value> = readonly (readonly [value: Value, share: number])[];

type Own = Partial<ParticleSeed> & Pick<ParticleSeed, "x" | "y" | "color">;

interface RadialOptions {
  x: number;
  y: number;
  /** degrees; -90 is straight up, and without one it goes all around */
  aim?: Range;
  speed: Range;
  g?: number;
  drag?: number;
  size: Range;
  palette: readonly string[];
  shapes: Choice<ParticleShape>;
  life: Range;
  maxDelay?: number;
}

interface RainOptions {
  palette: readonly string[];
  shapes: Choice<ParticleShape>;
  spread: number;
  life: Range;
}

interface BubbleOptions {
  /** Otherwise they rise from below the window. */
  from?: { x: number; y: number };
  isBig?: boolean;
  isOverDark?: boolean;
  life: number;
  delay: number;
}

/** So much of it is paper that turns over, the rest dots. */
export const confettiMix = (paper: number): Choice<ParticleShape> => [
  ["rect", paper],
  ["circle", 1 - paper],
];

/**
 * Gives copies and leaves the seeds passed in as they were, so one set can be used at several
 * times.
 */
export const shift = (seeds: ParticleSeed[], ms: number): ParticleSeed[] =>
  seeds.map((seed) => ({ ...seed, delay: seed.delay + ms }));

/** Everything that can throw particles into a window; each gives them in the order in which they are emitted. */
export function createEmitters({ W, H, k, sk, bandTop }: BurstGeometry, random: Random) {
  const between = ([from, to]: Range) => from + random() * (to - from);
  const around = (middle: number, reach: number) => between([middle - reach, middle + reach]);
  const oneOf = (colors: readonly string[]) => colors[Math.floor(random() * colors.length)] ?? "#FFFFFF";
  // make draws its values first, then seed draws rot, vr and ph, even where the description
  // replaces them.
  const many = (count: number, make: () => Own) => Array.from({ length: count }, () => seed(make()));

  function choose<Value>(choice: Choice<Value>): Value | undefined {
    // A single entry is taken without a draw. Otherwise the draw is used up share by share: 0.6
    // over shares of 0.45, 0.3 and 0.25 passes the first, leaves 0.15 and stops at the second.
    let rest = choice.length > 1 ? random() : 0;
    for (const [value, share] of choice) {
      if (rest < share) return value;
      rest -= share;
    }
    // Reached when rounding leaves a little of the draw over, or when a lone share is 0; an empty
    // choice gives undefined.
    return choice.at(-1)?.[0];
  }

  function seed(own: Own): ParticleSeed {
    const whole = {
      vx: 0,
      vy: 0,
      g: 0.2,
      drag: 0.985,
      rot: between([0, 2 * Math.PI]),
      vr: between([-0.2, 0.2]),
      size: 6,
      shape: "rect" as const,
      life: 1600,
      delay: 0,
      wob: 0,
      ws: 0.008,
      ph: between([0, 2 * Math.PI]),
      ...own,
    };
    // Positions are already points of this window and stay as they are, as do drag, turns and
    // times. In a window 1244 high, k is 2 and sk is held at 1.25, so a speed of 10 becomes 20 and
    // a size of 10 becomes 12.5.
    const { vx, vy, g, wob, size } = whole;
    return { ...whole, vx: vx * k, vy: vy * k, g: g * k, wob: wob * k, size: size * sk };
  }

  const radial = (count: number, options: RadialOptions) =>
    many(count, () => {
      // These defaults reach seed as part of the description, so a radial particle without a drag
      // gets 0.97 and not the 0.985 of seed.
      const { x, y, aim = [0, 360], g = 0.2, drag = 0.97, maxDelay = 0 } = options;
      const angle = (between(aim) * Math.PI) / 180;
      const speed = between(options.speed);
      return {
        x,
        y,
        vx: Math.cos(angle) * speed,
        vy: Math.sin(angle) * speed,
        g,
        drag,
        size: between(options.size),
        color: oneOf(options.palette),
        shape: choose(options.shapes),
        life: between(options.life),
        delay: between([0, maxDelay]),
      };
    });

  /** From both lower corners. */
  function cannons(perSide: number, palette: readonly string[], maxDelay = 0) {
    const cannon = (x: number, aim: Range) =>
      radial(perSide, {
        x,
        y: 0.82 * H,
        aim,
        speed: [10, 16],
        g: 0.24,
        drag: 0.982,
        size: [6, 10],
        palette,
        shapes: confettiMix(0.75),
        life: [1900, 2500],
        maxDelay,
      });
    // The right side mirrors the left: an angle a becomes -180 - a, which turns -78 to -42 into
    // -138 to -102. Both stand 4 points outside the window, and the result holds twice perSide.
    return [...cannon(-4, [-78, -42]), ...cannon(W + 4, [-138, -102])];
  }

  // Starts 6 to 40 points above the band, so that paper drifts in over its edge instead of
  // appearing inside it.
  const rain = (count: number, { palette, shapes, spread, life }: RainOptions) =>
    many(count, () => ({
      x: between([0, W]),
      y: bandTop + between([-40, -6]),
      vx: between([-0.4, 0.4]),
      vy: between([0.8, 2.2]),
      g: 0.02,
      drag: 0.995,
      size: between([6, 10]),
      color: oneOf(palette),
      shape: choose(shapes),
      life: between(life),
      delay: between([0, spread]),
      wob: between([0.3, 0.8]),
      ws: between([0.004, 0.009]),
    }));

  // The negative g keeps them rising while drag slows them: before scaling, vy tends to -0.012 /
  // (1 - 0.99) = -1.2 points a step. life is the same for the whole group, but delay is just the
  // latest start.
  const bubbles = (count: number, { from, isBig = false, isOverDark = false, life, delay }: BubbleOptions) =>
    many(count, () => ({
      ...(from
        ? { x: around(from.x, 14), y: around(from.y, 4), vy: between([-2.8, -1.6]) }
        : { x: between([10, W - 10]), y: H + between([0, 30]), vy: between([-4.2, -2.2]) }),
      vx: between([-0.3, 0.3]),
      g: -0.012,
      drag: 0.99,
      size: between(isBig ? [7, 15] : [4, 9]),
      color: bubbleColor(isOverDark),
      shape: "bubble",
      life,
      delay: between([0, delay]),
      wob: between([0.4, 0.9]),
      ws: between([0.006, 0.012]),
    }));

  /** Gold that lights up about a point and goes nowhere. */
  const twinkle = (count: number, x: number, y: number, radius: number) =>
    many(count, () => {
      const angle = between([0, 2 * Math.PI]);
      // Keeps the inner quarter of the radius free, so the sparkles surround the point without
      // covering it.
      const distance = between([0.25 * radius, radius]);
      return {
        x: x + Math.cos(angle) * distance,
        y: y + Math.sin(angle) * distance,
        g: 0,
        rot: 0,
        vr: 0,
        size: between([7, 15]),
        color: oneOf(CELEBRATION_PALETTES.gold),
        shape: "sparkle",
        life: between([600, 1000]),
        delay: between([0, 300]),
      };
    });

  /** Water, and what it throws up with it. */
  const splash = (x: number, y: number, count: number, palette: readonly string[]) => [
    ...radial(Math.round(count * 0.6), {
      x,
      y,
      aim: [-150, -30],
      speed: [5, 10],
      g: 0.3,
      drag: 0.985,
      size: [6, 10],
      palette: WATER_DROPS,
      shapes: [["drop", 1]],
      life: [1100, 1600],
    }),
    ...radial(Math.round(count * 0.4), {
      x,
      y,
      aim: [-140, -40],
      speed: [6, 11],
      g: 0.28,
      drag: 0.985,
      size: [13, 19],
      palette,
      shapes: [
        ["shell", 0.45],
        ["star", 0.3],
        ["nm", 0.25],
      ],
      life: [1500, 2100],
    }),
  ];

  return { radial, cannons, rain, bubbles, twinkle, splash };
}
