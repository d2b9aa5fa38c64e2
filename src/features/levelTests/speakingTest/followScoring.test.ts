/*
 * Runs followScoring on a scripted clock against answers written as a string, one letter per
 * request, and checks what is told and how often it asked.
 */
import { scriptedClock } from "@/platform/scriptedClock";
import { followScoring, type ScoringOutcome } from "./followScoring";

/** "." is still scored, "x" a request that fails, "c" and "f" are the ends. */
async function follow(answers: string, ms = 200_000) {
  const clock = scriptedClock();
  const outcomes: ScoringOutcome<string>[] = [];
  let asked = 0;
  const ask = async () => {
    const answer = answers[asked] ?? ".";
    asked += 1;
    if (answer === "x") throw new Error("offline");
    if (answer === "c") return { status: "completed", result: "b1" };
    return { status: { f: "failed", e: "completed" }[answer] ?? "scoring" };
  };
  const stop = followScoring(ask, clock, (outcome) => outcomes.push(outcome));
  await clock.pass(ms);
  stop();
  return { outcomes, asked };
}

// The last row asks at 0 and then every 2.5 s up to 180 s: 1 + 72 = 73 times. In the long row the
// dot clears the four failures before it, so five in a row are not reached.
test.each([
  ["..c", { kind: "completed", result: "b1" }, 3],
  [".f", { kind: "failed" }, 2],
  // Completed, but without a report.
  ["eec", { kind: "completed", result: "b1" }, 3],
  ["xxxx.xxxxc", { kind: "completed", result: "b1" }, 10],
  ["xxxxx", { kind: "lost", state: "request_failed", attempt: 5 }, 5],
  ["", { kind: "lost", state: "timeout", attempt: 0 }, 73],
])("the answers %j end in %j", async (answers, outcome, times) => {
  const { outcomes, asked } = await follow(answers);
  expect(outcomes).toHaveLength(1);
  expect(outcomes[0]).toMatchObject(outcome);
  expect(asked).toBe(times);
});

// By 3 s the requests of 0 and 2.5 s are done; stopping comes before the third, which would have
// brought the result.
test("nobody is told who has left", async () => {
  expect(await follow("..c", 3000)).toMatchObject({ outcomes: [], asked: 2 });
});
