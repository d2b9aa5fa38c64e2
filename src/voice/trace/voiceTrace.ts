/*
 * Takes each message or step and writes it twice: to the diagnostic log, and to a list in memory
 * for developers. Payloads of messages reach the log through `structureOf`, without their texts,
 * and the list through `shortened`, with short texts intact. The list, its switch and its
 * listeners are module state shared by all conversations, and listeners are told after every
 * change.
 */
import { onSignOutCleanUp } from "@/data/signOut";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { recordDiagnostic } from "@/services/diagnostics/log";
import type { RtviEnvelope } from "@/voice/protocol";
import { summarizeVoiceEnvelope } from "./envelopeSummary";
import { shortened, structureOf } from "./reducePayload";

const MOST_ENTRIES = 800;

type TraceProtocol = "ws" | "sse";

export interface VoiceTraceEntry {
  id: number;
  /** epoch ms */
  at: number;
  /** what came in, or a step of the conversation */
  dir: "in" | "mark";
  protocol: TraceProtocol;
  label: string;
  type: string;
  summary: string;
  data?: unknown;
}

/**
 * Replaced on each change and never altered in place, so a reader can tell a change by comparing
 * references.
 */
let entries: readonly VoiceTraceEntry[] = [];
/**
 * Not reset by clearing, so an id is never used twice while the app runs.
 */
let lastId = 0;
let isOn = true;
const listeners = new Set<() => void>();

const notify = () => {
  for (const listener of listeners) listener();
};

/** Returns the way to stop listening. */
export function subscribeVoiceTrace(listener: () => void): () => void {
  // A set holds a function once, so subscribing the same one twice still needs, and allows, only
  // one removal.
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** The newest first; another list after every change. Empty in production. */
export const getVoiceTraceEntries = (): readonly VoiceTraceEntry[] => entries;

export function clearVoiceTrace(): void {
  entries = [];
  notify();
}
// Registered when the module loads, so that one account's conversation does not stay for the next.
onSignOutCleanUp(clearVoiceTrace);

export const isVoiceTraceEnabled = (): boolean => isOn;

/**
 * Entries already collected stay when it is switched off; listeners hear of the switch too.
 */
export function setVoiceTraceEnabled(on: boolean): void {
  isOn = on;
  notify();
}

function trace({ data, ...entry }: Omit<VoiceTraceEntry, "id" | "at">) {
  if (!IS_DEBUG_ENABLED || !isOn) return;
  lastId += 1;
  const added = { id: lastId, at: Date.now(), ...entry, data: shortened(data) };
  // The new entry plus at most 799 old ones keeps the limit of 800.
  entries = [added, ...entries.slice(0, MOST_ENTRIES - 1)];
  notify();
}

const CATEGORY = "voice.protocol";

/** Every message from a tutor goes through here, whatever carried it. */
export function recordVoiceEnvelope(envelope: RtviEnvelope): void {
  const { data } = envelope;
  const outerType = String(envelope.type ?? "");
  const innerType = String(data?.t ?? "");
  // The inner type says more: a "server-message" with `t` "word-boundary" is logged as
  // "word-boundary", and its summary reads "server-message:word-boundary".
  const type = innerType || outerType;
  const label = String(envelope.label ?? "") || outerType;
  recordDiagnostic(CATEGORY, type || "ws_envelope", {
    protocol: "ws",
    label,
    type,
    ...summarizeVoiceEnvelope(envelope),
    envelopeData: structureOf(data),
  });
  const summary = innerType ? `${outerType}:${innerType}` : outerType;
  trace({ dir: "in", protocol: "ws", label, type, summary, data });
}

export function recordSseEvent(type: string, data?: unknown): void {
  recordDiagnostic(CATEGORY, type || "sse_event", { protocol: "sse", type, eventData: structureOf(data) });
  trace({ dir: "in", protocol: "sse", label: type, type, summary: type, data });
}

/** Notes a step of a conversation between its messages. */
export function markVoiceTrace(
  label: string,
  data?: Record<string, unknown>,
  protocol: TraceProtocol = "ws",
): void {
  recordDiagnostic("voice.lifecycle", label, { protocol, ...data });
  trace({ dir: "mark", protocol, label, type: "mark", summary: label, data });
}

/** A line for each entry, the oldest first. */
export function formatVoiceTraceJsonl(filter: (entry: VoiceTraceEntry) => boolean = () => true): string {
  // `filter` makes a new array, so `reverse` does not turn the shared list around.
  return entries
    .filter(filter)
    .reverse()
    .map(({ at, dir, protocol, type, label, summary, data }) =>
      JSON.stringify({ at: new Date(at).toISOString(), dir, protocol, type, label, summary, data }),
    )
    .join("\n");
}
