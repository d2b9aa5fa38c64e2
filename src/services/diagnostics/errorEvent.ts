/*
 * Puts together the event that is handed on for an automatic error report. buildErrorEvent takes
 * the report, the account context and parts prepared beforehand, among them the breadcrumbs, which
 * breadcrumbsOf selects from the diagnostics log. The error is rebuilt with a fixed name and
 * message, while tags and context are picked by listed keys or by pattern. The functions keep no
 * state and change none of their arguments.
 */
import { utf8Length } from "@/services/utf8";
import { clientFailureContext, fixedError, IDENTIFIER, MAX_CORRELATION_TEXT } from "./crashFilters";
import type { AutomaticErrorContext, AutomaticErrorReport } from "./errorReporter";
import type { DiagnosticEntry } from "./log";
import { sanitizeDiagnosticData, sanitizeDiagnosticValue } from "./sanitize";
import { errorField, withoutQuery } from "./scrub";
import { SNAPSHOT_WINDOW_MS } from "./snapshot";

const MAX_BREADCRUMBS = 20;
const MAX_FRAMES = 100;

const ERROR_TAG = /^[A-Za-z0-9_.:-]{1,64}$/;
/**
 * Stricter than the pattern of the same name in crashFilters: after the @ there must be http,
 * file:, address or a slash. A line like "me@example" is therefore no frame here.
 */
const STACK_FRAME = /^\s*at\s|^[^@\s]*@(?:https?:|file:|address|\/)/;

/**
 * Differs from the list in crashFilters: it adds ids of content and sessions but lacks names such
 * as component and phase, which reach the event through clientFailureContext.
 */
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

export type AttachmentStatus =
  "attached" | "uploading_to_backend" | "budget_exhausted" | "timeout" | "oversized" | "failed";

/** What the crash-reporting client is given: fixed and sanitised parts only. */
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

function correlation(context: Record<string, unknown> | undefined): Record<string, unknown> {
  const kept: Record<string, unknown> = {};
  for (const key of CORRELATION_KEYS) {
    const value = errorField(context, key);
    // A longer text is left out whole, so no cut-off id is passed on.
    const isShortText = typeof value === "string" && value.length <= MAX_CORRELATION_TEXT;
    if (typeof value === "number" || typeof value === "boolean") kept[key] = value;
    else if (isShortText) kept[key] = key === "route" ? withoutQuery(value) : value;
  }
  // Sanitises the record after the picking, so values outside the list are not even looked at.
  return sanitizeDiagnosticData(kept) as Record<string, unknown>;
}

/**
 * The rebuilt error no longer shows the original name and code, so they travel as tags. Each is
 * left out if it does not fit the pattern, as with a name that contains blanks.
 */
function originalErrorTags(error: unknown): Record<string, string> {
  const tags: Record<string, string> = {};
  const name = errorField(error, "name");
  const code = errorField(error, "code");
  if (typeof name === "string" && ERROR_TAG.test(name)) tags.originalErrorName = name;
  const hasCode = typeof code === "string" || typeof code === "number";
  // Tags are strings, so a numeric code such as 404 becomes "404".
  if (hasCode && ERROR_TAG.test(String(code))) tags.originalErrorCode = String(code);
  return tags;
}

/** The oldest steps of the last minutes: what the failure began with. */
export function breadcrumbsOf(entries: readonly DiagnosticEntry[], accountSegmentId: string, now: number) {
  return entries
    .filter((entry) => {
      // A time that cannot be parsed gives NaN, which fails both comparisons below, so the entry
      // is dropped.
      const time = Date.parse(entry.ts);
      // The segment must match exactly, which keeps the steps of another account on the same
      // device out. Both ends of the time window count as inside.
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

interface EventParts {
  appSessionId: string;
  /**
   * Travels in the context, so an event without a snapshot can still say what became of it.
   */
  attachmentStatus: AttachmentStatus;
  snapshot?: string;
  /** The snapshot travels with the event. */
  isAttached: boolean;
  breadcrumbs: AutomaticErrorEvent["breadcrumbs"];
}

export function buildErrorEvent(
  report: AutomaticErrorReport,
  { userId, accountSegmentId, capturedAt }: AutomaticErrorContext,
  { appSessionId, attachmentStatus, snapshot, isAttached, breadcrumbs }: EventParts,
): AutomaticErrorEvent {
  const { category, errorCode, operation, screen } = report;
  // In the context, later entries win: clientFailureContext overrides correlation on shared keys,
  // and the values from appSessionId on replace any of the same name in the report. The size is
  // given even when the snapshot is not attached: one of 2000 bytes with isAttached false yields
  // attachmentBytes 2000 and no attachment.
  return {
    error: fixedError(report.error, {
      name: "AutomaticError",
      errorCode,
      frame: STACK_FRAME,
      maxFrames: MAX_FRAMES,
    }),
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
      appSessionId,
      accountSegmentId,
      capturedAt,
      attachmentStatus,
      attachmentBytes: snapshot === undefined ? 0 : utf8Length(snapshot),
    },
    attachment: isAttached ? snapshot : undefined,
    breadcrumbs,
    fingerprint: ["{{ default }}", category, errorCode, operation],
  };
}
