/*
 * Decides whether a failure may be reported, and sends it with a diagnostic snapshot and recent
 * breadcrumbs. A report is first tied to the account and consent its operation began under, then
 * passes the filter, the duplicate check and the budget. Since either can change during a wait,
 * that tie is checked again after each one and once more just before the capture. Trouble with the
 * snapshot, the breadcrumbs or the upload costs only that part; other failures end the report with
 * a status. The hooks supply all state except the record of errors already seen.
 */
import { utf8Length } from "@/services/utf8";
import { type BudgetDecision, shouldReportAutomaticError } from "./errorBudget";
import {
  type AttachmentStatus,
  type AutomaticErrorEvent,
  breadcrumbsOf,
  buildErrorEvent,
} from "./errorEvent";
import type { DiagnosticEntry } from "./log";
import { DIAGNOSTIC_SNAPSHOT_MAX_BYTES } from "./snapshot";

/**
 * Both the default and the upper limit for the snapshot's time.
 */
const MAX_PREPARATION_MS = 1000;

/** Who and what reporting stood for when an operation began. */
export interface AutomaticErrorContext {
  /**
   * Compared as it stands, so a context without a user matches only while nobody is signed in.
   */
  userId?: string;
  accountSegmentId: string;
  /** the consent under which the operation ran */
  reportingEpoch: string;
  /**
   * Must be a finite number, or the report is dropped as stale.
   */
  capturedAt: number;
}

/** A failure with nothing left to try. The context captured when the operation began is spread into it. */
export interface AutomaticErrorReport extends Partial<AutomaticErrorContext> {
  category: string;
  errorCode: string;
  operation: string;
  screen: string;
  /**
   * Recognised by identity, not by content: two errors with the same message are two failures.
   */
  error?: unknown;
  /** True when no retry follows; nothing else is ever sent. */
  finalFailure: boolean;
  expected?: boolean;
  origin?: string;
  context?: Record<string, unknown>;
}

export interface AutomaticErrorReporterHooks {
  /**
   * Asked anew at each check, so it must give the present values and not ones kept from the start.
   */
  getContext(): AutomaticErrorContext & { appSessionId: string };
  /**
   * Receives the epoch the report was made under, and is asked only after that has matched the
   * current one.
   */
  canSend(epoch: string): boolean;
  /**
   * Awaited before any snapshot work. A rejection ends the report as `reporter_failed`.
   */
  reserve(report: AutomaticErrorReport): Promise<BudgetDecision>;
  buildSnapshot(request: {
    now: number;
    accountSegmentId: string;
    /**
     * Turns true once the time is up or the context is stale. Nothing else stops a build, so a
     * long one should ask between its steps.
     */
    cancelled: () => boolean;
  }): Promise<string>;
  getRecentEntries?(): readonly DiagnosticEntry[];
  recordStatus?(reason: string): void;
  captureLimitNotice?(): void;
  /**
   * Only an exact true chooses the upload. If the hook is absent, throws or gives anything else,
   * the snapshot goes with the event.
   */
  canUploadSnapshot?(): boolean;
  /**
   * Not awaited: only an error thrown during the call itself is recorded as `upload_failed`.
   */
  uploadSnapshot?(upload: { snapshot: string; eventId?: string; errorCode: string }): void;
  /** Gives the event's id, or none when the client is not running. */
  capture(event: AutomaticErrorEvent): string | undefined;
  now?(): number;
  preparationTimeoutMs?: number;
}

/** Never fails its caller: whatever goes wrong in here ends as a recorded status. */
export function createAutomaticErrorReporter(hooks: AutomaticErrorReporterHooks) {
  const clock = hooks.now ?? Date.now;
  // Keeps the limit between 1 and 1000 ms: 5 stays 5, 0 becomes 1 and 5000 becomes 1000.
  const preparationMs = Math.min(
    Math.max(hooks.preparationTimeoutMs ?? MAX_PREPARATION_MS, 1),
    MAX_PREPARATION_MS,
  );
  /** Where each error object was last reported, so that passing it up through several layers counts once. */
  const reported = new WeakMap<object, string>();

  const recordStatus = (reason: string) => quietly(() => hooks.recordStatus?.(reason));

  function captureAutomaticErrorContext(): AutomaticErrorContext {
    try {
      const { userId, accountSegmentId, reportingEpoch } = hooks.getContext();
      return { userId, accountSegmentId, reportingEpoch, capturedAt: clock() };
    } catch {
      // No later check accepts this one.
      return { accountSegmentId: "", reportingEpoch: "", capturedAt: clock() };
    }
  }

  /** What the report belongs to: the moment its operation began, else now. */
  function settleContext(report: AutomaticErrorReport): AutomaticErrorContext {
    const current = hooks.getContext();
    // A captured context without a user means nobody was signed in then, and that must not be
    // filled from the present. If "ann" signs in before such a report is made, its user stays
    // undefined, differs from hers, and the report is stale.
    const wasCaptured = report.accountSegmentId !== undefined || report.reportingEpoch !== undefined;
    return {
      userId: wasCaptured ? report.userId : (report.userId ?? current.userId),
      accountSegmentId: report.accountSegmentId ?? current.accountSegmentId,
      reportingEpoch: report.reportingEpoch ?? current.reportingEpoch,
      capturedAt: report.capturedAt ?? clock(),
    };
  }

  /** The same account is still signed in and the same consent still holds. */
  function isStillValid({ userId, accountSegmentId, reportingEpoch, capturedAt }: AutomaticErrorContext) {
    // Read afresh on each call, because comparing with an earlier copy would miss a change made
    // during a wait.
    const current = hooks.getContext();
    return (
      accountSegmentId !== "" &&
      reportingEpoch !== "" &&
      Number.isFinite(capturedAt) &&
      current.accountSegmentId === accountSegmentId &&
      current.reportingEpoch === reportingEpoch &&
      current.userId === userId &&
      hooks.canSend(reportingEpoch)
    );
  }

  // Looks and marks in one step without a wait, so of two reports running at once only the first
  // gets through. The mark stays even if the budget then refuses the report.
  function wasReported(error: unknown, { accountSegmentId, reportingEpoch }: AutomaticErrorContext): boolean {
    // A thrown string or number can't be a key of a WeakMap, so such failures are never taken for
    // duplicates.
    if (typeof error !== "object" || error === null) return false;
    // The same object counts again under another account segment or consent. Only its latest mark
    // is kept.
    const mark = JSON.stringify([accountSegmentId, reportingEpoch]);
    if (reported.get(error) === mark) return true;
    reported.set(error, mark);
    return false;
  }

  async function prepareSnapshot(
    now: number,
    settled: AutomaticErrorContext,
  ): Promise<{ status: AttachmentStatus; snapshot?: string }> {
    const startedAt = clock();
    // The timer alone is not enough: a build that blocks the thread for 1200 ms can settle before
    // a 1000 ms timer gets its turn. The clock still shows it was late.
    const isLate = () => clock() - startedAt >= preparationMs;
    let ended = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const timeLimit = new Promise<undefined>((resolve) => {
      timer = setTimeout(() => resolve(undefined), preparationMs);
    });
    try {
      const building = hooks.buildSnapshot({
        now,
        accountSegmentId: settled.accountSegmentId,
        // `ended` tells a build that lost the race that its result is no longer wanted.
        cancelled: () => ended || !isStillValid(settled),
      });
      // If the build rejects after the time limit has won, the race has already taken charge of
      // that promise, so no unhandled rejection follows.
      const snapshot = await Promise.race([building, timeLimit]);
      if (snapshot === undefined || isLate()) return { status: "timeout" };
      if (utf8Length(snapshot) > DIAGNOSTIC_SNAPSHOT_MAX_BYTES) return { status: "oversized" };
      return { status: "attached", snapshot };
    } catch {
      // A build that fails after the limit counts as late, not as failed.
      return { status: isLate() ? "timeout" : "failed" };
    } finally {
      // Runs on each way out, so no timer is left behind and a build still going sees itself
      // cancelled.
      ended = true;
      clearTimeout(timer);
    }
  }

  function recentBreadcrumbs(accountSegmentId: string, now: number) {
    try {
      return breadcrumbsOf(hooks.getRecentEntries?.() ?? [], accountSegmentId, now);
    } catch {
      recordStatus("breadcrumbs_failed");
      return [];
    }
  }

  /** Gives the reason why nothing was sent, or the event's id. */
  async function send(report: AutomaticErrorReport): Promise<{ status: string; eventId?: string }> {
    // The order matters: nothing is marked or reserved for a filtered report, and a stale one
    // leaves no mark on its error.
    if (!shouldReportAutomaticError(report)) return { status: "filtered" };
    const settled = settleContext(report);
    const { userId, accountSegmentId } = settled;
    if (!isStillValid(settled)) return { status: "stale_context" };
    if (wasReported(report.error, settled)) return { status: "duplicate" };

    // The settled user replaces the report's own, which may be missing when no context was
    // captured.
    const decision = await hooks.reserve({ ...report, userId });
    if (!decision.allowed) {
      if (decision.firstDailyLimit) quietly(() => hooks.captureLimitNotice?.());
      return { status: decision.reason };
    }
    if (!isStillValid(settled)) return { status: "stale_context" };

    // Taken after the reservation and shared by the snapshot and the breadcrumbs, so both look
    // back from the same moment.
    const now = clock();
    const { status: preparation, snapshot } = decision.attachment
      ? await prepareSnapshot(now, settled)
      : { status: "budget_exhausted" as const, snapshot: undefined };
    if (!isStillValid(settled)) return { status: "stale_context" };

    const goesToBackend = snapshot !== undefined && quietly(() => hooks.canUploadSnapshot?.()) === true;
    const event = buildErrorEvent(report, settled, {
      appSessionId: hooks.getContext().appSessionId,
      attachmentStatus: goesToBackend ? "uploading_to_backend" : preparation,
      snapshot,
      isAttached: !goesToBackend,
      breadcrumbs: recentBreadcrumbs(accountSegmentId, now),
    });
    // Building the event calls hooks again, so the context is compared once more. No wait lies
    // between this check and the capture.
    if (!isStillValid(settled)) return { status: "stale_context" };

    // If this throws, the upload is skipped as well and the report ends as `reporter_failed`.
    const eventId = hooks.capture(event);
    // Goes ahead even when the capture gave no id; `eventId` is then undefined.
    if (goesToBackend) {
      try {
        hooks.uploadSnapshot?.({ snapshot, eventId, errorCode: report.errorCode });
      } catch {
        recordStatus("upload_failed");
      }
    }
    return { status: eventId ? "captured" : "capture_unavailable", eventId };
  }

  /** Resolves to the event's id when one was sent. */
  async function reportAutomaticError(report: AutomaticErrorReport): Promise<string | undefined> {
    try {
      const { status, eventId } = await send(report);
      recordStatus(status);
      return eventId;
    } catch {
      recordStatus("reporter_failed");
      return undefined;
    }
  }

  return { captureAutomaticErrorContext, reportAutomaticError };
}

/**
 * Catches only what is thrown during the call. A promise returned by the step is passed on, and
 * its rejection is not handled here.
 */
function quietly<T>(step: () => T): T | undefined {
  try {
    return step();
  } catch {
    return undefined;
  }
}
