import type { EmittedBurst } from "@/features/progress/celebrations/createCelebrationService";
import { compose, type LeapSpec, leapGeometry, type WaveSpec } from "./compose";
import { createEmitters, type Random } from "./emitters";
import { type BurstGeometry, burstGeometry, burstOrigin } from "./geometry";
import {
  type GlyphShape,
  type ParticleSeed,
  type ParticleShape,
  type ParticleTrack,
  simulate,
} from "./simulate";

/** All that a burst will do, so that nothing is left to work out while it plays. */
export interface BuiltBurst {
  id: number;
  ctx: BurstGeometry;
  /** milliseconds */
  duration: number;
  particles: ParticleTrack[];
  leaps: LeapSpec[];
  wave?: WaveSpec;
  /** Whoever catches this one gets a surprise. */
  gold?: LeapSpec;
}

export interface TapFxSpec {
  x: number;
  y: number;
  tracks: ParticleTrack[];
}

/** In the air at once, over all bursts. */
export const MAX_LIVE_PARTICLES = 220;
/** Drawings cost far more than plain views. */
const MAX_GLYPHS_PER_BURST = 30;
const LEAST_MS = 60;
const TAIL_MS = 40;
const GOLD_LEAP_START_MS = 700;
const GOLD_LEAP_MS = 2600;

const GLYPH_FALLBACK: Record<GlyphShape, ParticleShape> = {
  shell: "fan",
  star: "diamond",
  nm: "ring",
  sparkle: "diamond",
};

export const isGlyph = (shape: ParticleShape): shape is GlyphShape => shape in GLYPH_FALLBACK;

/** `budget` is how many particles may still join those in the air. */
export function buildBurst(
  burst: EmittedBurst,
  W: number,
  H: number,
  budget: number,
  random: Random = Math.random,
): BuiltBurst {
  const ctx = burstGeometry(burst, W, H);
  const { seeds, leaps, wave } = compose(burst, ctx, burstOrigin(burst, ctx), random);
  const particles = applySvgBudget(downsample(seeds, Math.min(budget, MAX_LIVE_PARTICLES)))
    .map((seed, index) => simulate(seed, ctx.maxY, `${burst.id}-${index}`))
    .filter((track) => track !== null);
  const gold = burst.goldOrvo && {
    key: "gold",
    start: GOLD_LEAP_START_MS,
    dur: GOLD_LEAP_MS,
    ...leapGeometry(ctx, 54 * ctx.dk, false, 0.4, 0.22),
    onTap: burst.goldOrvo.onTap,
  };
  const runs = [...leaps, ...(wave ? [wave] : []), ...(gold ? [gold] : [])];
  const ends = [...particles.map(({ end }) => end), ...runs.map(({ start, dur }) => start + dur)];
  return {
    id: burst.id,
    ctx,
    duration: Math.max(LEAST_MS, TAIL_MS + Math.max(0, ...ends)),
    particles,
    leaps,
    wave,
    gold,
  };
}

/** What flies up where the golden mascot was caught. */
export function buildTapFx(
  geometry: BurstGeometry,
  x: number,
  y: number,
  random: Random = Math.random,
): TapFxSpec {
  const seeds = createEmitters(geometry, random).twinkle(16, x, y, 40 * geometry.sk);
  const tracks = seeds.map((seed, index) => simulate(seed, undefined, `tap-${index}`));
  return { x, y, tracks: tracks.filter((track) => track !== null) };
}

/** Thins the whole list evenly. */
function downsample(seeds: ParticleSeed[], cap: number): ParticleSeed[] {
  if (seeds.length <= cap) return seeds;
  const kept = Array.from({ length: Math.max(0, cap) }, (_, index) =>
    Math.floor((index * seeds.length) / cap),
  );
  return kept.flatMap((index) => seeds[index] ?? []);
}

function applySvgBudget(seeds: ParticleSeed[]): ParticleSeed[] {
  let left = MAX_GLYPHS_PER_BURST;
  return seeds.map((seed) => {
    if (!isGlyph(seed.shape)) return seed;
    left -= 1;
    return left >= 0 ? seed : { ...seed, shape: GLYPH_FALLBACK[seed.shape] };
  });
}
