import { clientFailureContext } from "./crashFilters";
import { type BudgetDecision, shouldReportAutomaticError } from "./errorBudget";
import type { DiagnosticEntry } from "./log";
import { sanitizeDiagnosticData, sanitizeDiagnosticValue } from "./sanitize";
import { errorField, scrubText, withoutQuery } from "./scrub";
import { DIAGNOSTIC_SNAPSHOT_MAX_BYTES, SNAPSHOT_WINDOW_MS } from "./snapshot";
import { utf8Length } from "./utf8";

const MAX_PREPARATION_MS = 1000;
const MAX_BREADCRUMBS = 20;
const MAX_FRAMES = 100;
const MAX_CORRELATION_TEXT = 256;

const IDENTIFIER = /^[A-Za-z0-9_.:-]{1,100}$/;
const ERROR_TAG = /^[A-Za-z0-9_.:-]{1,64}$/;
const STACK_FRAME = /^\s*at\s|^[^@\s]*@(?:https?:|file:|address|\/)/;

const CORRELATION_KEYS = [
  "appSessionId",
  "requestId",
  "traceId",
  "sessionId",
  "voiceSessionId",
  "turnId",
  "streamId",
  "diagnosticId",
  "articleId",
  "taskId",
  "episodeId",
  "showId",
  "source",
  "httpStatus",
  "method",
  "route",
];

/** Who and what reporting stood for when an operation began. */
export interface AutomaticErrorContext {
  userId?: string;
  accountSegmentId: string;
  /** the consent under which the operation ran */
  reportingEpoch: string;
  capturedAt: number;
}

/** A failure with nothing left to try. The context captured when the operation began is spread into it. */
export interface AutomaticErrorReport extends Partial<AutomaticErrorContext> {
  category: string;
  errorCode: string;
  operation: string;
  screen: string;
  error?: unknown;
  /** True when no retry follows; nothing else is ever sent. */
  finalFailure: boolean;
  expected?: boolean;
  origin?: string;
  context?: Record<string, unknown>;
}

type AttachmentStatus =
  "attached" | "uploading_to_backend" | "budget_exhausted" | "timeout" | "oversized" | "failed";

export interface AutomaticErrorEvent {
  error: Error;
  userId?: string;
  tags: Record<string, string>;
  context: Record<string, unknown>;
  attachment?: string;
  /** `timestamp` in seconds */
  breadcrumbs: { category: string; message: string; timestamp: number }[];
  fingerprint: string[];
}

export interface AutomaticErrorReporterHooks {
  getContext(): AutomaticErrorContext & { appSessionId: string };
  canSend(epoch: string): boolean;
  reserve(report: AutomaticErrorReport): Promise<BudgetDecision>;
  buildSnapshot(request: {
    now: number;
    accountSegmentId: string;
    cancelled: () => boolean;
  }): Promise<string>;
  getRecentEntries?(): readonly DiagnosticEntry[];
  recordStatus?(reason: string): void;
  captureLimitNotice?(): void;
  canUploadSnapshot?(): boolean;
  uploadSnapshot?(upload: { snapshot: string; eventId?: string; errorCode: string }): void;
  /** Gives the event's id, or none when the client is not running. */
  capture(event: AutomaticErrorEvent): string | undefined;
  now?(): number;
  preparationTimeoutMs?: number;
}

function correlation(context: Record<string, unknown> | undefined): Record<string, unknown> {
  const kept: Record<string, unknown> = {};
  for (const key of CORRELATION_KEYS) {
    const value = errorField(context, key);
    const isShortText = typeof value === "string" && value.length <= MAX_CORRELATION_TEXT;
    if (typeof value === "number" || typeof value === "boolean") kept[key] = value;
    else if (isShortText) kept[key] = key === "route" ? withoutQuery(value) : value;
  }
  return sanitizeDiagnosticData(kept) as Record<string, unknown>;
}

function originalErrorTags(error: unknown): Record<string, string> {
  const tags: Record<string, string> = {};
  const name = errorField(error, "name");
  const code = errorField(error, "code");
  if (typeof name === "string" && ERROR_TAG.test(name)) tags.originalErrorName = name;
  const hasCode = typeof code === "string" || typeof code === "number";
  if (hasCode && ERROR_TAG.test(String(code))) tags.originalErrorCode = String(code);
  return tags;
}

/** Says where it happened, never what the failure itself said. */
function fixedError(cause: unknown, errorCode: string): Error {
  const error = new Error(errorCode);
  error.name = "AutomaticError";
  const stack = errorField(cause, "stack");
  if (typeof stack !== "string") return error;
  const frames = stack
    .split("\n")
    .slice(1)
    .filter((line) => STACK_FRAME.test(line))
    .slice(0, MAX_FRAMES);
  if (frames.length > 0) error.stack = [`AutomaticError: ${errorCode}`, ...frames.map(scrubText)].join("\n");
  return error;
}

function breadcrumbsOf(entries: readonly DiagnosticEntry[], accountSegmentId: string, now: number) {
  return entries
    .filter((entry) => {
      const time = Date.parse(entry.ts);
      return (
        entry.accountSegmentId === accountSegmentId &&
        time >= now - SNAPSHOT_WINDOW_MS &&
        time <= now &&
        IDENTIFIER.test(entry.category) &&
        IDENTIFIER.test(entry.event)
      );
    })
    .slice(-MAX_BREADCRUMBS)
    .map(({ category, event, ts }) => ({ category, message: event, timestamp: Date.parse(ts) / 1000 }));
}

/** Never fails its caller: whatever goes wrong in here ends as a recorded status. */
export function createAutomaticErrorReporter(hooks: AutomaticErrorReporterHooks) {
  const clock = hooks.now ?? Date.now;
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

  function wasReported(error: unknown, { accountSegmentId, reportingEpoch }: AutomaticErrorContext): boolean {
    if (typeof error !== "object" || error === null) return false;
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
        cancelled: () => ended || !isStillValid(settled),
      });
      const snapshot = await Promise.race([building, timeLimit]);
      if (snapshot === undefined || isLate()) return { status: "timeout" };
      if (utf8Length(snapshot) > DIAGNOSTIC_SNAPSHOT_MAX_BYTES) return { status: "oversized" };
      return { status: "attached", snapshot };
    } catch {
      return { status: isLate() ? "timeout" : "failed" };
    } finally {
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
    if (!shouldReportAutomaticError(report)) return { status: "filtered" };
    const settled = settleContext(report);
    const { userId, accountSegmentId } = settled;
    if (!isStillValid(settled)) return { status: "stale_context" };
    if (wasReported(report.error, settled)) return { status: "duplicate" };

    const decision = await hooks.reserve({ ...report, userId });
    if (!decision.allowed) {
      if (decision.firstDailyLimit) quietly(() => hooks.captureLimitNotice?.());
      return { status: decision.reason };
    }
    if (!isStillValid(settled)) return { status: "stale_context" };

    const now = clock();
    const { status: preparation, snapshot } = decision.attachment
      ? await prepareSnapshot(now, settled)
      : { status: "budget_exhausted" as const, snapshot: undefined };
    if (!isStillValid(settled)) return { status: "stale_context" };

    const goesToBackend = snapshot !== undefined && quietly(() => hooks.canUploadSnapshot?.()) === true;
    const { category, errorCode, operation, screen } = report;
    const event: AutomaticErrorEvent = {
      error: fixedError(report.error, errorCode),
      userId,
      tags: {
        category,
        errorCode,
        operation: String(sanitizeDiagnosticValue(operation)),
        screen: String(sanitizeDiagnosticValue(screen)),
        ...originalErrorTags(report.error),
      },
      context: {
        ...correlation(report.context),
        ...clientFailureContext(report),
        appSessionId: hooks.getContext().appSessionId,
        accountSegmentId,
        capturedAt: settled.capturedAt,
        attachmentStatus: goesToBackend ? "uploading_to_backend" : preparation,
        attachmentBytes: snapshot === undefined ? 0 : utf8Length(snapshot),
      },
      attachment: goesToBackend ? undefined : snapshot,
      breadcrumbs: recentBreadcrumbs(accountSegmentId, now),
      fingerprint: ["{{ default }}", category, errorCode, operation],
    };
    if (!isStillValid(settled)) return { status: "stale_context" };

    const eventId = hooks.capture(event);
    if (goesToBackend) {
      try {
        hooks.uploadSnapshot?.({ snapshot, eventId, errorCode });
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

function quietly<T>(step: () => T): T | undefined {
  try {
    return step();
  } catch {
    return undefined;
  }
}
