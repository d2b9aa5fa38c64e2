/*
 * Checks what a burst is made of, how it is thinned and how particles fly, without drawing
 * anything. Composition is tested before simulation, so the counts there are those of the seeds.
 * Chance comes from a seeded generator, which makes the expected numbers repeatable.
 */
import type { EmittedBurst } from "@/features/progress/celebrations/createCelebrationService";
import { buildBurst, buildTapFx, MAX_LIVE_PARTICLES } from "./buildBurst";
import { compose } from "./compose";
import { burstGeometry, burstOrigin } from "./geometry";
import { type ParticleSeed, simulate } from "./simulate";

/**
 * Width and height, in the order in which they are spread into the calls.
 */
const WINDOW = [282, 622] as const;

/** The same numbers in every run. */
function createRandom() {
  // The state must not be 0, or it would stay 0 for good. The product stays far below the largest
  // exact integer, so no digits are lost.
  let state = 7;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

/**
 * An ordinary water burst, of which a case names only what differs.
 */
const burst = (more: Partial<EmittedBurst> = {}): EmittedBurst => ({
  id: 1,
  tier: "T2",
  leveledTier: "T2",
  leveledMult: 1,
  style: "B",
  ...more,
});

/**
 * Stops before buildBurst's limits, which is why a case may expect 280 seeds although fewer may
 * fly.
 */
function composed(more: Partial<EmittedBurst>) {
  const geometry = burstGeometry(burst(more), ...WINDOW);
  return compose(burst(more), geometry, burstOrigin(burst(more), geometry), createRandom());
}

// The columns are name, changes, number of seeds, sizes of the leaps and height of the wave. "a
// wave" has 50 seeds from the main splash, 14 and 12 from the leap's two splashes, and 26 bubbles:
// 102. With a multiplier of 0.8 only the 50 and the 26 shrink, to 40 and 21, which gives 87.
test.each<[string, Partial<EmittedBurst>, number, number[], number | undefined]>([
  ["a puff of paper", { style: "A", leveledTier: "T1", leveledMult: 1.3 }, 18, [], undefined],
  ["a puff of water", { leveledTier: "T1", leveledMult: 1.3 }, 17, [], undefined],
  ["cannons", { style: "A", leveledMult: 0.8 }, 64, [], undefined],
  ["cannons and rain", { style: "A", leveledTier: "T3" }, 280, [], undefined],
  ["paper at the top", { style: "A", leveledTier: "T3", region: "top" }, 150, [], undefined],
  ["water at the top", { region: "top" }, 54, [50], undefined],
  ["much water at the top", { leveledTier: "T3", region: "top" }, 146, [62], undefined],
  ["a wave", {}, 102, [76], 0.4 * 622],
  ["a smaller wave", { leveledMult: 0.8 }, 87, [76], 0.4 * 622],
  ["a higher wave", { leveledMult: 1.3 }, 151, [76, 66], 0.4 * 622 * 1.15],
  ["a great wave", { leveledTier: "T3" }, 228, [86, 66], 0.5 * 622],
])("%s", (_, more, count, leaps, wave) => {
  const composition = composed(more);
  expect(composition.seeds).toHaveLength(count);
  expect(composition.leaps.map(({ size }) => size)).toEqual(leaps);
  expect(composition.wave?.height).toBe(wave);
});

test("too many particles are thinned, drawings first of all, and the rest goes on without any", () => {
  const random = createRandom();
  // A budget of 1000 does not lift the limit: the 280 seeds are still cut to the most that may be
  // in the air.
  const crowded = buildBurst(burst({ style: "A", leveledTier: "T3" }), ...WINDOW, 1000, random);
  expect(crowded.particles).toHaveLength(MAX_LIVE_PARTICLES);

  const glyphs = ["shell", "star", "nm"];
  // These 102 seeds fit the budget, so none is dropped. Drawings after the thirtieth fly on as
  // plain shapes.
  const water = buildBurst(burst(), ...WINDOW, MAX_LIVE_PARTICLES, random);
  expect(water.particles.filter(({ shape }) => glyphs.includes(shape))).toHaveLength(30);
  expect(water.particles.filter(({ shape }) => ["fan", "diamond", "ring"].includes(shape))).toHaveLength(1);

  // With no budget left, leap, wave and gold still play. Gold ends last, at 3300 ms, and sets the
  // duration together with the tail of 40. Paper without particles has nothing to play and gets
  // the least duration.
  const full = buildBurst(burst({ goldOrvo: {} }), ...WINDOW, 0, random);
  expect(full).toMatchObject({ particles: [], leaps: [{}], wave: {}, duration: 700 + 2600 + 40 });
  expect(buildBurst(burst({ style: "A" }), ...WINDOW, 0, random).duration).toBe(60);
});

test("a burst at the top keeps within its band", () => {
  // This point lies below the upper region, so burstOrigin has to pull it up while x stays.
  const origin = { x: 10, y: 600 };
  const geometry = burstGeometry(burst({ region: "top" }), 1000, 1000);
  expect(burstOrigin({ region: "top", origin }, geometry)).toEqual({ x: 10, y: 420 });
  const { particles } = buildBurst(
    burst({ region: "top", origin, band: { top: 100, bottom: 300 } }),
    ...WINDOW,
    220,
    createRandom(),
  );
  expect(particles.length).toBeGreaterThan(0);
  expect(Math.max(...particles.flatMap(({ ys }) => ys))).toBeLessThanOrEqual(300);
});

/**
 * Flies to the right by 1 in each step, with no fall, drag or wobble, so that positions can be
 * counted by hand.
 */
const seed: ParticleSeed = {
  x: 0,
  y: 0,
  vx: 1,
  vy: 0,
  g: 0,
  drag: 1,
  rot: 0,
  vr: 0,
  size: 6,
  color: "#FFFFFF",
  shape: "rect",
  life: 500,
  delay: 100,
  wob: 0,
  ws: 0,
  ph: 0,
};

test("a flight has as many keyframes as its length needs", () => {
  const short = simulate(seed, undefined, "a");
  // 500 ms are 30 steps here, and a keyframe after every fifth makes 7 with the first.
  expect(short?.xs).toEqual([0, 5, 10, 15, 20, 25, 30]);
  expect(short?.flipTimes).toHaveLength(9);
  expect([short?.start, short?.end]).toEqual([100, expect.closeTo(600)]);
  // A long flight gets its keyframes further apart instead of ever more of them.
  expect(simulate({ ...seed, life: 3800 }, undefined, "a")?.times).toHaveLength(25);
  // With a lower limit, a flight that reaches it too soon is dropped, a longer one ends exactly on
  // it, and one that starts below it never flies.
  expect(simulate({ ...seed, vy: 1 }, 2, "a")).toBeNull();
  expect(simulate({ ...seed, vy: 1 }, 10, "a")?.ys.at(-1)).toBe(10);
  expect(simulate({ ...seed, y: 11 }, 10, "a")).toBeNull();
});

test("a drop that turns round its heading does not spin", () => {
  // The heading turns from up left to down left, past the point where an angle jumps from -180 to
  // 180 degrees. Without care for that jump, two keyframes would lie almost a full turn apart.
  const falling = simulate({ ...seed, shape: "drop", vx: -1, vy: -1, g: 0.1 }, undefined, "a");
  const turns = falling?.rots.slice(1).map((rot, index) => Math.abs(rot - (falling.rots[index] ?? 0)));
  expect(Math.max(...(turns ?? []))).toBeLessThan(90);
});

test("sixteen sparkles about a touch", () => {
  const { tracks } = buildTapFx(burstGeometry({}, ...WINDOW), 50, 60, createRandom());
  expect(tracks).toHaveLength(16);
  for (const { xs, ys } of tracks) expect(Math.hypot((xs[0] ?? 0) - 50, (ys[0] ?? 0) - 60)).toBeLessThan(41);
});
