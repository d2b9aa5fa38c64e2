/*
 * Pins the strengths for each kind of state at chosen volumes, and then the fading of the moving
 * light over time.
 */
import { createGlowMotion, glowTarget } from "./glowMotion";

test("the light follows whoever speaks, and breathes at rest", () => {
  const light = (...[state, breath, mic, playback]: Parameters<typeof glowTarget>) => {
    const { group, outer, inner } = glowTarget(state, breath, mic, playback);
    return [group, Number(outer.toFixed(3)), Number(inner.toFixed(3))];
  };
  // While connecting, full volumes on both sides change nothing; only the breath does.
  expect([light("connecting", 0, 1, 1), light("connecting", 1, 1, 1)]).toEqual([
    ["idle", 0.05, 0.06],
    ["idle", 0.08, 0.09],
  ]);
  // A microphone exactly at the floor counts as silence.
  expect([light("hearing", 0, 0.06, 1), light("listening", 0, 1, 0)]).toEqual([
    ["user", 0.13, 0.16],
    ["user", 0.31, 0.33],
  ]);
  // A volume that is not a number counts as silence too.
  expect([light("speaking", 0, 1, Number.NaN), light("speaking", 0, 0, 1)]).toEqual([
    ["ai", 0.15, 0.19],
    ["ai", 0.29, 0.35],
  ]);
});

test("from one voice to the other the light fades over, however long nobody looked", () => {
  const move = createGlowMotion(0);
  const speaking = { state: "speaking", mic: 0, playback: 1 };
  // The third layer of "ai", "user" and "idle".
  const cores = (layers: number[]) => [layers[2], layers[5], layers[8]];
  // The minute since the start counts as 0.1 s, so "idle" still outshines "ai".
  const soon = cores(move(60_000, speaking));
  expect(soon[0]).toBeGreaterThan(0.03);
  expect(soon[2]).toBeGreaterThan(0.15);
  for (let ms = 60_000; ms < 65_000; ms += 33) move(ms, speaking);
  expect(cores(move(65_000, speaking))).toEqual([0.35, 0, 0]);
});
