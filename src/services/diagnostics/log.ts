import { sanitizeDiagnosticData } from "./sanitize";

export type DiagnosticLevel = "info" | "warn" | "error";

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

const randomSuffix = () => Math.random().toString(36).slice(2, 8).padEnd(6, "0");
const appSessionId = `app-${Date.now().toString(36)}-${randomSuffix()}`;

let accountSegmentId = `${appSessionId}-anonymous`;
let scopeUserId: string | undefined;
let sequence = 0;
let recent: readonly DiagnosticEntry[] = [];
let breadcrumbSink: DiagnosticBreadcrumbSink | undefined;
const listeners = new Set<() => void>();

export function recordDiagnostic(
  category: string,
  event: string,
  data?: unknown,
  options?: { level?: DiagnosticLevel },
): void {
  try {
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
    recent = [entry, ...recent.slice(0, 199)];
    for (const listener of listeners) listener();
    breadcrumbSink?.(entry);
  } catch {}
}

export function recordDiagnosticError(
  category: string,
  event: string,
  error: unknown,
  data?: Record<string, unknown>,
): void {
  const fields = (error ?? {}) as Record<string, unknown>;
  recordDiagnostic(
    category,
    event,
    {
      ...data,
      errorName: fields.name,
      errorMessage: fields.message ?? String(error),
      errorStack: fields.stack,
      errorCode: fields.code,
      errorDomain: fields.domain,
    },
    { level: "error" },
  );
}

export function initializeAppDiagnostics(): void {}

export function flushAppDiagnostics(): void {}

/** The signed-in account's id, or none. A change opens a new segment. */
export function setDiagnosticAccountScope(userId?: string): void {
  if (userId === scopeUserId) return;
  scopeUserId = userId;
  accountSegmentId = `${appSessionId}-segment-${Date.now().toString(36)}-${randomSuffix()}`;
}

export function subscribeAppDiagnostics(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const getRecentDiagnosticEntries = (): readonly DiagnosticEntry[] => recent;

export const getDiagnosticIds = (): DiagnosticIds => ({ appSessionId, accountSegmentId });

export function setDiagnosticBreadcrumbSink(sink: DiagnosticBreadcrumbSink | undefined): void {
  breadcrumbSink = sink;
}
