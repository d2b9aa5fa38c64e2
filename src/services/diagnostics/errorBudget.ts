/*
 * Decides whether an automatic error report may be sent, and whether with an attachment, from
 * counts that are stored on the device. A reservation is filtered first and then waits in a serial
 * queue, where decide reads the state, checks the limits and writes the new state back. The checks
 * run from duplicate to daily limit to limit per kind, and the first that fails gives the reason.
 * A unit is spent when the reservation succeeds, not when the report is sent.
 */
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";
import { createSerialQueue } from "@/services/serialQueue";
import { clientFailureDedupKey, prepareClientFailure, shouldReportClientFailure } from "./crashFilters";
import type { AutomaticErrorReport } from "./errorReporter";

const STORAGE_KEY = "automatic-error-budget:v2";
const MAX_EVENTS = 100;
const MAX_ATTACHMENTS = 6;
const MAX_OF_A_KIND = 3;
/**
 * One above what decide lets a kind reach; a stored 5 makes the whole state invalid.
 */
const MAX_STORED_COUNT = 4;
const DUPLICATE_WINDOW_MS = 10 * 60_000;
/** Stands among the kinds once the day's limit has been reached. */
const LIMIT_MARK = "__limit__";

interface AutomaticErrorBudgetState {
  version: 2;
  /** the UTC day that the counts belong to */
  day: string;
  events: number;
  attachments: number;
  types: Record<string, number>;
  /** when each failure was last allowed */
  recent: Record<string, number>;
}

export interface BudgetDecision {
  allowed: boolean;
  /** The report may carry a snapshot. */
  attachment: boolean;
  reason:
    | "allowed"
    | "attachment_limit"
    | "daily_limit"
    | "type_limit"
    | "duplicate"
    | "storage_error"
    | "clock_error"
    | "filtered";
  /** With "daily_limit": the first refusal of the day. */
  firstDailyLimit?: boolean;
}

export const shouldReportAutomaticError = (report: AutomaticErrorReport): boolean =>
  shouldReportClientFailure(report);

/**
 * Throws for NaN, so decide checks the clock first. For four-digit years, days in this form sort
 * as text in order of time.
 */
export const utcDay = (time: number): string => new Date(time).toISOString().slice(0, 10);

const isCount = (value: unknown, max: number) =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= max;

const isRecordOf = (value: unknown, accepts: (item: unknown) => boolean) =>
  isRecord(value) && Object.values(value).every(accepts);

function readState(text: string | null): AutomaticErrorBudgetState | undefined {
  let state: Partial<AutomaticErrorBudgetState> | null;
  try {
    // With nothing stored this parses "null", which fails the check below and counts as no state.
    state = JSON.parse(text ?? "null");
  } catch {
    return undefined;
  }
  // One bad field discards the whole state, and counting then starts from zero.
  const isValid =
    state?.version === 2 &&
    /^\d{4}-\d{2}-\d{2}$/.test(String(state.day)) &&
    isCount(state.events, MAX_EVENTS) &&
    isCount(state.attachments, MAX_ATTACHMENTS) &&
    isRecordOf(state.types, (count) => isCount(count, MAX_STORED_COUNT)) &&
    isRecordOf(state.recent, Number.isFinite);
  return isValid ? (state as AutomaticErrorBudgetState) : undefined;
}

const refused = (reason: BudgetDecision["reason"]): BudgetDecision => ({
  allowed: false,
  attachment: false,
  reason,
});

/** Rations the automatic reports of this device by the UTC day, across restarts. */
export function createAutomaticErrorBudget(
  store: Pick<KeyValueStore, "getItem" | "setItem">,
  clock: () => number = Date.now,
) {
  /** Two failures at the same moment must not both take the last unit. */
  const inOrder = createSerialQueue();
  const save = (state: AutomaticErrorBudgetState) => store.setItem(STORAGE_KEY, JSON.stringify(state));

  async function decide(report: AutomaticErrorReport): Promise<BudgetDecision> {
    const now = clock();
    if (!Number.isFinite(now) || now < 0) return refused("clock_error");
    const day = utcDay(now);

    let stored = readState(await store.getItem(STORAGE_KEY));
    // A time ahead of the clock would give a negative age, which is below the window, and so block
    // its failure until the clock caught up. Starting over avoids that.
    const clockWentBack =
      stored && (stored.day > day || Object.values(stored.recent).some((time) => time > now));
    if (clockWentBack) stored = undefined;

    // Also keeps the stored record small, since expired failures are missing from the next save.
    const recent = Object.fromEntries(
      Object.entries(stored?.recent ?? {}).filter(([, time]) => now - time < DUPLICATE_WINDOW_MS),
    );
    // The same failure of two users counts as two. A blank id becomes null, like a missing one.
    const failure = JSON.stringify([
      report.userId?.trim() || null,
      clientFailureDedupKey(prepareClientFailure(report)),
    ]);
    // Comes before the counts, so a repeat neither uses up a unit nor renews its time.
    if (Object.hasOwn(recent, failure)) return refused("duplicate");

    // A new day sets the counts to zero but takes the recent failures along, so that midnight does
    // not let a repeat through.
    const today =
      stored?.day === day
        ? stored
        : { version: 2 as const, day, events: 0, attachments: 0, types: {}, recent };
    if (today.events >= MAX_EVENTS) {
      const firstDailyLimit = !Object.hasOwn(today.types, LIMIT_MARK);
      // Saved although the report is refused, so that the flag is given once a day even after a
      // restart.
      if (firstDailyLimit) await save({ ...today, types: { ...today.types, [LIMIT_MARK]: 1 } });
      return { ...refused("daily_limit"), firstDailyLimit };
    }
    // Leaves out user, stack and component, so many different failures can share one kind.
    const kind = JSON.stringify([report.category, report.errorCode, report.operation]);
    const ofThisKind = today.types[kind] ?? 0;
    if (ofThisKind >= MAX_OF_A_KIND) return refused("type_limit");

    // Running out of attachments does not refuse the report. The seventh of a day is allowed
    // without one and gets "attachment_limit".
    const attachment = today.attachments < MAX_ATTACHMENTS;
    // Awaited before the answer: if the write fails, the caller hears "storage_error" and not a
    // permission that was never counted.
    await save({
      version: 2,
      day,
      events: today.events + 1,
      attachments: today.attachments + (attachment ? 1 : 0),
      types: { ...today.types, [kind]: ofThisKind + 1 },
      recent: { ...recent, [failure]: now },
    });
    return { allowed: true, attachment, reason: attachment ? "allowed" : "attachment_limit" };
  }

  return {
    /** Never rejects. */
    async reserve(report: AutomaticErrorReport): Promise<BudgetDecision> {
      // Answered outside the queue and without reading the store.
      if (!shouldReportAutomaticError(report)) return refused("filtered");
      return inOrder(() => decide(report)).catch(() => refused("storage_error"));
    },
  };
}
