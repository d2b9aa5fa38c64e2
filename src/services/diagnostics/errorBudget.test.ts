/*
 * Checks the daily ration of automatic reports against a store in memory and a clock that the test
 * sets. The device helper ties the two to one budget, and its reasons function starts the given
 * reservations together, so these tests also depend on the budget handling them in order.
 */
import { createAutomaticErrorBudget } from "./errorBudget";
import type { AutomaticErrorReport } from "./errorReporter";

/**
 * Has to equal the key that the budget uses, or a state given to device would never be read.
 */
const KEY = "automatic-error-budget:v2";
const NOON = Date.parse("2026-01-05T12:00:00Z");
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

const failure = (
  code: string | number,
  changes: Partial<AutomaticErrorReport> = {},
): AutomaticErrorReport => ({
  category: "api",
  errorCode: `CODE_${code}`,
  operation: "load",
  screen: "Home",
  finalFailure: true,
  ...changes,
});

/** A device whose clock and stored texts the test can set. */
function device(stored?: object) {
  const texts = new Map(stored ? [[KEY, JSON.stringify(stored)]] : []);
  const clock = { now: NOON };
  const store = {
    getItem: async (key: string) => texts.get(key) ?? null,
    setItem: jest.fn(async (key: string, text: string) => void texts.set(key, text)),
  };
  const budget = createAutomaticErrorBudget(store, () => clock.now);
  // Reservations are not awaited one by one. Without the queue they would read the same stored
  // state and overwrite each other's counts.
  const reasons = async (...reports: AutomaticErrorReport[]) =>
    (await Promise.all(reports.map(budget.reserve))).map(({ reason }) => reason);
  return { budget, clock, store, reasons };
}

it("allows a hundred reports a day, six of them with an attachment, and says once that the day is full", async () => {
  const { budget, clock, reasons } = device();
  // Different codes keep these clear of the duplicate check and the limit per kind, so only the
  // daily limits show.
  const codes = Array.from({ length: 100 }, (_, index) => failure(index));
  expect(await reasons(...codes)).toEqual([
    ...Array(6).fill("allowed"),
    ...Array(94).fill("attachment_limit"),
  ]);
  // Awaited in turn, since just the first refusal of the day carries the flag.
  const refusals = [await budget.reserve(failure("a")), await budget.reserve(failure("b"))];
  expect(refusals.map(({ reason, firstDailyLimit }) => [reason, firstDailyLimit])).toEqual([
    ["daily_limit", true],
    ["daily_limit", false],
  ]);
  clock.now += DAY;
  expect(await reasons(failure("a"))).toEqual(["allowed"]);
});

it("takes the same failure of one user once in ten minutes, also over midnight", async () => {
  const { clock, reasons } = device();
  // Five minutes before midnight UTC, so the steps below fall on the next day.
  clock.now = Date.parse("2026-01-05T23:55:00Z");
  // Blanks around a user id do not count, and a blank id equals none. The last report finds its
  // kind used up three times already, yet says "duplicate", because that check comes first.
  expect(
    await reasons(
      failure(1, { userId: "ann" }),
      failure(1, { userId: " ann " }),
      failure(1, { userId: "ben" }),
      failure(1),
      failure(1, { userId: " " }),
    ),
  ).toEqual(["allowed", "duplicate", "allowed", "allowed", "duplicate"]);
  // At 00:04 the counts have started again, but the failure is only nine minutes old.
  clock.now += 9 * MINUTE;
  expect(await reasons(failure(1))).toEqual(["duplicate"]);
  // The window is open at its end: at exactly ten minutes the failure passes.
  clock.now += MINUTE;
  expect(await reasons(failure(1))).toEqual(["allowed"]);
});

it("takes three reports of a kind a day", async () => {
  const { reasons } = device();
  // The component makes these different failures but not different kinds.
  const inState = (component: string) => failure(1, { context: { component } });
  expect(await reasons(...["a", "b", "c", "d"].map(inState), failure(2))).toEqual([
    "allowed",
    "allowed",
    "allowed",
    "type_limit",
    "allowed",
  ]);
});

it.each([
  ["counts from the stored state", { events: 99 }, ["attachment_limit", "daily_limit"]],
  ["starts afresh from an impossible count", { events: 101 }, ["allowed", "allowed"]],
  ["starts afresh from an impossible count of a kind", { types: { kind: 5 } }, ["allowed", "allowed"]],
  ["starts afresh when the clock was set back", { day: "2026-01-06" }, ["allowed", "allowed"]],
  ["starts afresh when a report lies in the future", { recent: { x: NOON + 1 } }, ["allowed", "allowed"]],
])("%s", async (_name, changes, expected) => {
  // Valid as it stands, with one report and no attachment left. The first row therefore gets one
  // report through, and the others show that a single bad field discards everything.
  const full = { version: 2, day: "2026-01-05", events: 99, attachments: 6, types: {}, recent: {} };
  const { reasons } = device({ ...full, ...changes });
  expect(await reasons(failure(1), failure(2))).toEqual(expected);
});

it("refuses when it cannot count, and does not count what is never sent", async () => {
  const { clock, store, reasons } = device();
  expect(await reasons(failure(1, { finalFailure: false }), failure(1, { expected: true }))).toEqual([
    "filtered",
    "filtered",
  ]);
  // Filtered reports must not touch the stored counts.
  expect(store.setItem).not.toHaveBeenCalled();
  clock.now = Number.NaN;
  expect(await reasons(failure(1))).toEqual(["clock_error"]);
  clock.now = NOON;
  // The failed write leaves nothing behind, so the second report is no duplicate. It also shows
  // that the queue goes on after an error.
  store.setItem.mockRejectedValueOnce(new Error("disk full"));
  expect(await reasons(failure(1), failure(1))).toEqual(["storage_error", "allowed"]);
});
