/*
 * Checks the arithmetic of listening: which steps between positions count as heard, how the share
 * of a text is bounded, and when the tasks of the day are asked for again. The coverage tests use
 * an article of 200 bytes.
 */
import {
  clampListenDeltaMs,
  createListenCoverage,
  listenCoveredRatio,
  shouldRefreshTodayAfterListen,
} from "./listening";

test.each([
  [undefined, 500, 0],
  [1000, 1150, 150],
  [1000, 3000, 2000],
  [1000, 3001, 0],
  [1000, 900, 0],
  [1000, Number.NaN, 0],
])("from %s to %d ms, %d ms were heard", (previous, current, heard) => {
  expect(clampListenDeltaMs(previous, current)).toBe(heard);
});

test.each([
  [1000, 4000, 0.25],
  [5000, 4000, 1],
  [0, 4000, 0],
  [1000, 0, 0],
])("%d of %d ms are %d of the text", (listened, duration, ratio) => {
  expect(listenCoveredRatio(listened, duration)).toBe(ratio);
});

/** Listens to a part of a chunk without a break. */
function listen(coverage: ReturnType<typeof createListenCoverage>, chunk: 0 | 1, from: number, to: number) {
  const range = { byteStart: chunk * 100, byteEnd: chunk * 100 + 100 };
  // Steps of 0.25 s stay under the 1.5 s limit for a jump and add up exactly as binary fractions,
  // so the totals can be compared with toEqual.
  for (let at = from; at < to; at += 0.25)
    coverage.recordCoverage(range, at, at + 0.25, chunk === 0 ? 10 : 20);
}

test("the share of an article counts what was heard once, the time what was heard again too", () => {
  const coverage = createListenCoverage(200);
  expect(coverage.stats()).toEqual({ listenedMs: 0, durationMs: 0, coverageRatio: 0 });
  listen(coverage, 0, 0, 5);
  // Only the 10 s chunk is known yet: its 100 bytes scaled to 200 give 20 s, and 5 of 10 s cover
  // 50 of 200 bytes.
  expect(coverage.stats()).toEqual({ listenedMs: 5000, durationMs: 20_000, coverageRatio: 0.25 });
  listen(coverage, 1, 0, 20);
  listen(coverage, 1, 3, 5);
  // The time is 5 + 20 + 2 s, but seconds 3 to 5 merge into what was heard, so 150 of 200 bytes
  // are covered.
  expect(coverage.stats()).toEqual({ listenedMs: 27_000, durationMs: 30_000, coverageRatio: 0.75 });
});

test("jumps are not heard", () => {
  const coverage = createListenCoverage(200);
  const chunk = { byteStart: 0, byteEnd: 100 };
  coverage.recordCoverage(chunk, 1, 2.6, 10);
  coverage.recordCoverage(chunk, 2, 1, 10);
  expect(coverage.stats().listenedMs).toBe(0);
});

test.each([
  [undefined, true],
  [{ dayKey: "2026-03-04", tasks: [] }, true],
  [{ dayKey: "2026-03-05", tasks: [{ type: "reading", completed: false }] }, false],
  [{ dayKey: "2026-03-05", tasks: [{ type: "listening", completed: true }] }, false],
  [{ dayKey: "2026-03-05", tasks: [{ type: "listening", completed: false }] }, true],
])("after listening, %j is asked for again: %s", (today, isOutdated) => {
  expect(shouldRefreshTodayAfterListen(today, "2026-03-05")).toBe(isOutdated);
});
