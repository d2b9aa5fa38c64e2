/*
 * Keeps a short list of recent errors in memory for debugging and passes each one on to the
 * diagnostics log. API errors and uncaught errors both go through recordDebugLog, which writes to
 * the diagnostics log first and adds to the list only where debugging is enabled. The list is
 * replaced on each change, and the listeners are told afterwards.
 */
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { onUncaughtError } from "@/platform/errors";
import { type DiagnosticLevel, flushAppDiagnosticsAtOnce, recordDiagnostic } from "./log";
import { errorField } from "./scrub";

const MAX_ENTRIES = 300;
const MAX_MESSAGE = 500;
const MAX_DETAIL = 4000;

export interface DebugLogEntry {
  id: number;
  at: number;
  level: DiagnosticLevel;
  source: string;
  message: string;
  detail?: string;
}

export interface ApiErrorRecord {
  method?: string;
  url: string;
  /** Missing when no response arrived. */
  status?: number;
  durationMs: number;
  code?: string;
  requestId?: string;
  responseBody?: unknown;
  message?: string;
}

interface DebugLogInput {
  source: string;
  message: unknown;
  level?: DiagnosticLevel;
  detail?: unknown;
  /** What the diagnostics log keeps in place of `detail`. */
  diagnosticDetail?: Record<string, unknown>;
}

/**
 * Newest first. The array is replaced and not changed in place, so one handed out earlier stays as
 * it was and a new reference means a change.
 */
let entries: readonly DebugLogEntry[] = [];
/**
 * Clearing the list does not reset this, so an id is not used twice within a run.
 */
let lastId = 0;
const listeners = new Set<() => void>();

function replaceEntries(next: readonly DebugLogEntry[]): void {
  // Set before the listeners run, so that they read the new list.
  entries = next;
  for (const listener of listeners) listener();
}

function detailText(detail: unknown): string | undefined {
  if (detail === undefined || detail === null) return undefined;
  if (typeof detail === "string") return detail;
  try {
    // For a value without a JSON form, such as a function, stringify returns undefined and slice
    // throws, so it ends in the fallback like a cycle does.
    return JSON.stringify(detail, null, 2).slice(0, MAX_DETAIL);
  } catch {
    return String(detail);
  }
}

export function recordDebugLog({
  source,
  message,
  level = "error",
  detail,
  diagnosticDetail,
}: DebugLogInput) {
  // The detail reaches the diagnostics log only for uncaught errors, whose sources start with
  // "global". Other callers have to pass a diagnosticDetail, or nothing but the message is kept
  // there.
  const loggedDetail = diagnosticDetail ?? (source.startsWith("global") ? detail : undefined);
  recordDiagnostic("error", source, { message, detail: loggedDetail }, { level });
  // Stands after the diagnostics call on purpose: production returns here, yet its diagnostics are
  // already recorded.
  if (!IS_DEBUG_ENABLED) return;
  const entry: DebugLogEntry = {
    id: ++lastId,
    at: Date.now(),
    level,
    source,
    message: String(message).slice(0, MAX_MESSAGE),
    detail: detailText(detail),
  };
  // 299 old entries and the new one make the limit of 300.
  replaceEntries([entry, ...entries.slice(0, MAX_ENTRIES - 1)]);
}

/** The answer's body stays in the debug log; the diagnostics log never sees it. */
export function recordApiError(record: ApiErrorRecord): void {
  const { status, code, requestId, durationMs, message, responseBody } = record;
  const method = (record.method ?? "GET").toUpperCase();
  recordDebugLog({
    source: "api",
    message: `${status ?? "ERR"} ${method} ${record.url}`,
    detail: { status, code, requestId, durationMs, message, responseBody },
    diagnosticDetail: { method, status, code, requestId, durationMs },
  });
}

let capturesUncaughtErrors = false;

/** Where the platform does not let its handler be replaced yet, the next call tries again. */
export function ensureGlobalErrorCapture(): void {
  if (capturesUncaughtErrors) return;
  // The flag takes the platform's answer: true ends later calls early, false leaves the way open
  // for another try.
  capturesUncaughtErrors = onUncaughtError((error, isFatal) => {
    // A thrown text has no message and is used itself; an error with an empty message falls back
    // to its string form.
    recordDebugLog({
      source: isFatal ? "global-fatal" : "global",
      message: String(errorField(error, "message") || error),
      detail: errorField(error, "stack"),
    });
    // Must follow the record above, so that the entry about the fatal error is among what is
    // written.
    if (isFatal) flushAppDiagnosticsAtOnce();
  });
}

export const getDebugLogEntries = (): readonly DebugLogEntry[] => entries;

export function subscribeDebugLog(listener: () => void): () => void {
  // The set holds a function once, so after a double subscription the first unsubscribe already
  // ends it.
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const clearDebugLog = (): void => replaceEntries([]);

export function formatDebugLogForExport(): string {
  // Copied because reverse works in place and would turn the shared list around.
  return [...entries]
    .reverse()
    .map(({ at, level, source, message, detail }) => {
      const head = `[${new Date(at).toISOString()}] (${level}/${source}) ${message}`;
      return detail === undefined ? head : `${head}\n${detail}`;
    })
    .join("\n\n");
}
