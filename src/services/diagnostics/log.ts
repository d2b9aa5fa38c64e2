import { saveOwner } from "./accountOwner";
import { appMetadata } from "./appMetadata";
import { removeExportedCopies } from "./exportedCopies";
import {
  appendAtOnce,
  appendText,
  type DiagnosticStorageInfo,
  measureLogFiles,
  pruneLogFiles,
  removeLogFiles,
} from "./logFiles";
import { sanitizeDiagnosticData } from "./sanitize";
import { errorField } from "./scrub";

const FLUSH_DELAY_MS = 250;
const FLUSH_LINES = 24;
const RECENT_ENTRIES = 200;

export type DiagnosticLevel = "info" | "warn" | "error";

/** One line of the log. The order of the fields is the order in the file. */
export interface DiagnosticEntry {
  ts: string;
  seq: number;
  level: DiagnosticLevel;
  category: string;
  event: string;
  appSessionId: string;
  accountSegmentId: string;
  data?: unknown;
}

export interface DiagnosticIds {
  appSessionId: string;
  accountSegmentId: string;
}

export type DiagnosticBreadcrumbSink = (entry: DiagnosticEntry) => void;

const uniqueSuffix = () =>
  `${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 8).padEnd(6, "0")}`;

const appSessionId = `app-${uniqueSuffix()}`;
let accountSegmentId = `${appSessionId}-anonymous`;
let scopeUserId: string | undefined;

let initialized = false;
let sequence = 0;
let pendingLines: string[] = [];
let recentEntries: readonly DiagnosticEntry[] = [];
let flushTimer: ReturnType<typeof setTimeout> | undefined;
let breadcrumbSink: DiagnosticBreadcrumbSink | undefined;
const listeners = new Set<() => void>();

const notify = () => {
  for (const listener of listeners) listener();
};

/** Never throws and does no file work: the line waits in memory for the next batch. */
export function recordDiagnostic(
  category: string,
  event: string,
  data?: unknown,
  options?: { level?: DiagnosticLevel },
): void {
  try {
    initializeAppDiagnostics();
    const entry: DiagnosticEntry = {
      ts: new Date().toISOString(),
      seq: ++sequence,
      level: options?.level ?? "info",
      category: String(category).slice(0, 80),
      event: String(event).slice(0, 120),
      appSessionId,
      accountSegmentId,
      data: sanitizeDiagnosticData(data),
    };
    pendingLines.push(JSON.stringify(entry));
    recentEntries = [entry, ...recentEntries.slice(0, RECENT_ENTRIES - 1)];
    scheduleFlush();
    notify();
    breadcrumbSink?.(entry);
  } catch {
    // Whoever records a step must never fail for it.
  }
}

export function recordDiagnosticError(
  category: string,
  event: string,
  error: unknown,
  data?: Record<string, unknown>,
): void {
  let errorMessage = errorField(error, "message");
  try {
    errorMessage ??= String(error);
  } catch {
    // An odd value without a text; the entry counts all the same.
  }
  const errorFields = {
    errorName: errorField(error, "name"),
    errorMessage,
    errorStack: errorField(error, "stack"),
    errorCode: errorField(error, "code"),
    errorDomain: errorField(error, "domain"),
  };
  recordDiagnostic(category, event, { ...data, ...errorFields }, { level: "error" });
}

/** The first recording does this by itself. */
export function initializeAppDiagnostics(): void {
  if (initialized) return;
  initialized = true;
  // Nobody's yet: should this run end before it knows its account, the log of the run before is not taken for its own.
  saveOwner({ segmentId: accountSegmentId, userId: scopeUserId });
  pruneLogFiles();
  recordDiagnostic("app", "diagnostics_initialized", appMetadata());
}

function scheduleFlush(): void {
  if (pendingLines.length >= FLUSH_LINES) flushAppDiagnostics();
  else flushTimer ??= setTimeout(flushAppDiagnostics, FLUSH_DELAY_MS);
}

function takePending(): string {
  clearTimeout(flushTimer);
  flushTimer = undefined;
  const batch = pendingLines.map((line) => `${line}\n`).join("");
  pendingLines = [];
  return batch;
}

export function flushAppDiagnostics(): void {
  const batch = takePending();
  if (batch) appendText(batch);
}

/** For a run that is about to end. */
export function flushAppDiagnosticsAtOnce(): void {
  try {
    appendAtOnce(takePending());
  } catch {
    // The error that ends the run counts more.
  }
}

/** Whose entries the next ones are: the signed-in account's id, or none. Every change opens a new segment. */
export function setDiagnosticAccountScope(userId?: string): void {
  if (userId === scopeUserId) return;
  scopeUserId = userId;
  accountSegmentId = `${appSessionId}-segment-${uniqueSuffix()}`;
  saveOwner({ segmentId: accountSegmentId, userId });
}

export function subscribeAppDiagnostics(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Newest first; the same list until the next change. */
export const getRecentDiagnosticEntries = (): readonly DiagnosticEntry[] => recentEntries;

export const getDiagnosticIds = (): DiagnosticIds => ({ appSessionId, accountSegmentId });

export const getAppDiagnosticContext = () => ({
  ...getDiagnosticIds(),
  captureMode: "detailed" as const,
  metadata: appMetadata(),
});

/** Receives every new entry; a later sink takes the place of the earlier one. */
export function setDiagnosticBreadcrumbSink(sink: DiagnosticBreadcrumbSink | undefined): void {
  breadcrumbSink = sink;
}

/** What was recorded before is gone from memory at once and from the device when this resolves. */
export async function clearAppDiagnostics(): Promise<void> {
  takePending();
  recentEntries = [];
  const filesRemoved = Promise.all([removeLogFiles(), removeExportedCopies()]);
  notify();
  recordDiagnostic("app", "diagnostics_cleared");
  await filesRemoved;
}

export async function getDiagnosticStorageInfo(): Promise<DiagnosticStorageInfo> {
  const waiting = pendingLines.length > 0;
  try {
    const info = await measureLogFiles();
    return { ...info, exists: info.exists || waiting };
  } catch {
    return { exists: waiting, sizeBytes: 0, sizeKb: 0, fileCount: 0 };
  }
}
