/*
 * Runs the staged watchdog on a scripted clock and compares the times and stages it reports with
 * those expected.
 */
import { scriptedClock } from "@/platform/scriptedClock";
import { createStagedFinalWatchdog } from "./finalWatchdog";

// The second wait ends at 2500 + 1500 = 4000 ms; without a ready connection the fallback comes at
// 2500 already.
test.each([
  [
    "a connection that works gets more time",
    true,
    undefined,
    ["2500 primary_elapsed", "2500 grace_started", "4000 fallback", "4000 audio"],
  ],
  ["one that does not gets none", false, undefined, ["2500 primary_elapsed", "2500 fallback", "2500 audio"]],
  ["an answer in the first wait ends it", true, 1000, ["1000 cancelled"]],
  [
    "an answer in the second wait ends it",
    true,
    3000,
    ["2500 primary_elapsed", "2500 grace_started", "3000 cancelled"],
  ],
])("%s", async (_case, isReady, answeredAt, expected) => {
  const clock = scriptedClock(0);
  const news: string[] = [];
  const tell = (what: string) => news.push(`${clock.now()} ${what}`);
  const cancel = createStagedFinalWatchdog({
    primaryWaitMs: 2500,
    graceWaitMs: 1500,
    isConnectionReady: () => isReady,
    onFallback: () => tell("audio"),
    onStage: tell,
    clock,
  });
  if (answeredAt) clock.after(answeredAt, cancel);
  await clock.pass(10_000);
  // Calling off a watchdog that has fired or was cancelled must report nothing more.
  cancel();
  expect(news).toEqual(expected);
});
