/*
 * Decides what a burst consists of: seeds for particles, leaps of the mascot and perhaps a wave.
 * Style, tier and region choose one of four recipes, and the multiplier scales some of their
 * counts. Positions come from the geometry, and chance from the `random` passed in. Nothing moves
 * yet: buildBurst thins the seeds, simulates them and derives the duration from the ends of all
 * parts.
 */
import type { EmittedBurst } from "@/features/progress/celebrations/createCelebrationService";
import { confettiMix, createEmitters, type Random, shift } from "./emitters";
import type { BurstGeometry } from "./geometry";
import { CELEBRATION_PALETTES, palettesOf, WATER_DROPS } from "./palettes";
import type { ParticleSeed } from "./simulate";

/** A leap of the mascot. The box is `size` wide and high, and its left and upper edges are told. */
export interface LeapSpec {
  /**
   * Serves as the React key, so it must be unique among the leaps of a burst.
   */
  key: string;
  /**
   * Milliseconds after the burst begins, as is `dur` for its length.
   */
  start: number;
  dur: number;
  size: number;
  /**
   * Also decides whether the picture is mirrored and which way it tilts.
   */
  fromRight: boolean;
  /**
   * The left edge at the start; x1 is the one at the landing. Either may be negative, which is
   * partly outside the window.
   */
  x0: number;
  x1: number;
  /** where it starts and lands */
  base: number;
  /** at its highest */
  peak: number;
  /**
   * Called by Burst when the leap is caught, so it matters only for the golden one.
   */
  onTap?: () => void;
}

export interface WaveSpec {
  start: number;
  dur: number;
  /**
   * In the units of the layout, not a share of the window.
   */
  height: number;
}

export interface BurstComposition {
  /** In their order, which decides who stays when there are too many. */
  seeds: ParticleSeed[];
  leaps: LeapSpec[];
  wave?: WaveSpec;
}

/** `base` and `peak` are shares of the window's height. */
export function leapGeometry(
  { W, H }: BurstGeometry,
  size: number,
  fromRight: boolean,
  base: number,
  peak: number,
) {
  // In a window 300 wide, size 50 goes from 234 to 16 when it comes from the right, and from 16 to
  // 240 when it comes from the left.
  const way = fromRight ? { x0: 0.78 * W, x1: 0.12 * W - 0.4 * size } : { x0: 0.22 * W - size, x1: 0.8 * W };
  return { size, fromRight, ...way, base: base * H, peak: peak * H };
}

export type BurstToCompose = Pick<
  EmittedBurst,
  "leveledTier" | "leveledMult" | "style" | "region" | "palette"
>;
type Point = { x: number; y: number };

export function compose(
  burst: BurstToCompose,
  geometry: BurstGeometry,
  origin: Point,
  random: Random,
): BurstComposition {
  // The order of the cases counts: paper never has leaps or a wave, whatever its tier, and a T1 of
  // water is a puff in either region.
  const isAtTop = burst.region === "top";
  if (burst.style === "A") return { seeds: composeConfetti(burst, geometry, origin, random), leaps: [] };
  if (burst.leveledTier === "T1") return { seeds: composePuff(burst, geometry, origin, random), leaps: [] };
  return isAtTop ? composeWaterAtTop(burst, geometry, origin, random) : composeWater(burst, geometry, random);
}

function composeConfetti(burst: BurstToCompose, geometry: BurstGeometry, origin: Point, random: Random) {
  const { leveledTier, leveledMult, region } = burst;
  const { radial, cannons, rain } = createEmitters(geometry, random);
  const { confetti: palette } = palettesOf(burst.palette);
  // Rounds to whole particles: 14 with a multiplier of 1.3 is 18.2, hence 18. Counts that are not
  // passed through this stay the same at any multiplier.
  const times = (count: number) => Math.round(count * leveledMult);
  const isGreat = leveledTier === "T3";
  // Comes before the question of region, so a small burst is the same puff at the top as
  // elsewhere.
  if (leveledTier === "T1") {
    return radial(times(14), {
      ...origin,
      speed: [2.5, 5.5],
      g: 0.16,
      drag: 0.95,
      size: [4, 7],
      palette,
      shapes: confettiMix(0.6),
      life: [700, 900],
    });
  }
  if (region === "top") {
    const thrown = radial(times(isGreat ? 110 : 60), {
      ...origin,
      aim: [-170, -10],
      speed: [5, 11],
      drag: 0.975,
      size: [6, 9],
      palette,
      shapes: confettiMix(0.75),
      life: [1500, 2200],
    });
    if (!isGreat) return thrown;
    return [...thrown, ...rain(40, { palette, shapes: [["rect", 1]], spread: 500, life: [1800, 1800] })];
  }
  // The count is for each of two sides, so 40 gives 80 particles. The great version below has 110
  // + 80 + 90 = 280 at a multiplier of 1, more than may fly at once, and is thinned later.
  if (!isGreat) return cannons(times(40), palette);
  return [
    ...cannons(times(55), palette),
    ...cannons(40, palette, 500),
    ...rain(90, { palette, shapes: confettiMix(0.7), spread: 900, life: [2600, 3400] }),
  ];
}

/** A few bubbles and drops. */
function composePuff(
  { leveledMult, region }: BurstToCompose,
  geometry: BurstGeometry,
  origin: Point,
  random: Random,
) {
  const { radial, bubbles } = createEmitters(geometry, random);
  return [
    ...bubbles(Math.round(9 * leveledMult), {
      from: origin,
      isOverDark: region === "top",
      life: 800,
      delay: 80,
    }),
    ...radial(Math.round(4 * leveledMult), {
      ...origin,
      aim: [-160, -20],
      speed: [2, 4],
      size: [4, 6],
      palette: WATER_DROPS,
      shapes: [["drop", 1]],
      life: [500, 700],
    }),
  ];
}

/** The mascot leaps within the band, over a splash. */
function composeWaterAtTop(
  { leveledTier, leveledMult, palette }: BurstToCompose,
  geometry: BurstGeometry,
  { x, y }: Point,
  random: Random,
): BurstComposition {
  const { radial, bubbles, splash } = createEmitters(geometry, random);
  const { named, rewards } = palettesOf(palette);
  // Without a lower limit the band reaches down to the bottom of the window.
  const { H, dk, bandTop, maxY = H } = geometry;
  const isGreat = leveledTier === "T3";
  // Only the splash grows with the multiplier; bubbles and stars have fixed counts.
  const seeds = [
    ...splash(x, y + 10, Math.round((isGreat ? 70 : 40) * leveledMult), rewards),
    ...bubbles(isGreat ? 26 : 14, { from: { x, y: y + 20 }, isOverDark: true, life: 1500, delay: 200 }),
  ];
  if (isGreat) {
    seeds.push(
      ...radial(50, {
        x,
        y,
        aim: [-170, -10],
        speed: [4, 9],
        g: 0.18,
        size: [7, 12],
        palette: named ?? CELEBRATION_PALETTES.gold,
        shapes: [
          ["star", 0.5],
          ["sparkle", 0.5],
        ],
        life: [1400, 2000],
        maxDelay: 400,
      }),
    );
  }
  // leapGeometry multiplies by H, so the places within the band are divided by it first. In a band
  // from 100 to 300 he starts at 200 and peaks at about 117.
  const band = maxY - bandTop;
  const [base, peak] = [(bandTop + 0.5 * band) / H, (bandTop + 0.083 * band) / H];
  const place = leapGeometry(geometry, (isGreat ? 62 : 50) * dk, true, base, peak);
  return { seeds, leaps: [{ key: "leap-0", start: 180, dur: 1100, ...place }] };
}

/** A wave rises over the window, and the mascot leaps out of it. */
function composeWater(
  { leveledTier, leveledMult, palette }: BurstToCompose,
  geometry: BurstGeometry,
  random: Random,
): BurstComposition {
  const { rain, bubbles, splash } = createEmitters(geometry, random);
  const { rewards } = palettesOf(palette);
  const { W, H, dk } = geometry;
  const isGreat = leveledTier === "T3";
  const times = (count: number) => Math.round(count * leveledMult);
  const seeds = shift(splash(W / 2, 0.7 * H, times(isGreat ? 90 : 50), rewards), 420);
  const leaps: LeapSpec[] = [];

  // Adds a leap and its two splashes together, so that they cannot get out of step. One comes 60
  // ms after the take-off and the other 120 ms before the landing. The surface lies 0.4 of his
  // size below his upper edge, which is near the middle of the picture.
  function addLeap(size: number, fromRight: boolean, start: number, dur: number) {
    const leap = leapGeometry(geometry, size * dk, fromRight, 0.8, 0.3);
    const surface = leap.base + 0.4 * leap.size;
    leaps.push({ key: `leap-${leaps.length}`, start, dur, ...leap });
    seeds.push(
      ...shift(splash(leap.x0 + leap.size / 2, surface, 14, rewards), start + 60),
      ...shift(splash(leap.x1 + leap.size / 2, surface, 12, rewards), start + dur - 120),
    );
  }
  addLeap(isGreat ? 86 : 76, true, 220, 1300);
  // The second leap comes from the other side and begins before the first has ended at 1520 ms, so
  // for a while both are in the air.
  if (isGreat || leveledMult > 1) addLeap(66, false, isGreat ? 1000 : 850, 1200);

  const rising = isGreat ? { life: 2200, delay: 900 } : { life: 1700, delay: 700 };
  seeds.push(...bubbles(times(isGreat ? 46 : 26), { isBig: true, ...rising }));
  // These drawings are added last. As the budget for drawings is spent in list order, they are the
  // first to become plain shapes.
  if (isGreat) {
    const shapes = [
      ["shell", 1 / 3],
      ["star", 1 / 3],
      ["nm", 1 / 3],
    ] as const;
    seeds.push(...shift(rain(40, { palette: rewards, shapes, spread: 800, life: [2200, 2600] }), 1100));
  }
  // In a window 600 high this is 240, or 276 with a multiplier above 1; a great wave has 300 or
  // 345. The multiplier's exact size does not matter here.
  const height = H * (isGreat ? 0.5 : 0.4) * (leveledMult > 1 ? 1.15 : 1);
  // The wave outlasts the leaps: 2300 ms against 2050 at the latest, or 3200 against 2200 when
  // great.
  return { seeds, leaps, wave: { start: 0, dur: isGreat ? 3200 : 2300, height } };
}
