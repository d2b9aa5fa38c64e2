/*
 * Checks which features are visible, and in which order, for a given league state and set of
 * flags, and where the experimental mark comes from.
 */
import { type LabFeatureFlagMap, visibleLabFeatures } from "./labFeatures";

/**
 * In the order of LAB_FEATURES. The guide is missing because it is hidden, which even an enabled
 * flag does not change.
 */
const EVERYTHING = "wordsnap assessment drama_reading speaking express league";
const off = { enabled: false, beta: true };

test.each<[string, boolean, LabFeatureFlagMap | undefined, string]>([
  ["no flags yet", true, undefined, EVERYTHING],
  ["no league", false, undefined, EVERYTHING.replace(" league", "")],
  [
    "a flag under its own name",
    true,
    { reading: off, drama_reading: off },
    EVERYTHING.replace(" drama_reading", ""),
  ],
  ["a league that is taken away", true, { league: off }, EVERYTHING.replace(" league", "")],
  ["a guide that is switched on", true, { guide: { enabled: true, beta: false } }, EVERYTHING],
])("%s", (_, league, flags, keys) => {
  expect(visibleLabFeatures({ league }, flags).map(({ key }) => key)).toEqual(keys.split(" "));
});

// The assessment has no flag here and so keeps its own beta.
test("a flag decides what is experimental", () => {
  const [wordsnap, assessment] = visibleLabFeatures(
    { league: false },
    { wordsnap: { enabled: true, beta: false } },
  );
  expect([wordsnap?.beta, assessment?.beta]).toEqual([false, true]);
});
