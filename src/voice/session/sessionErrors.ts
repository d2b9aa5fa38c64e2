/*
 * Turns whatever a failed connection gives, and whatever error data a server sends, into two flat
 * shapes with a message and a code. Both paths first find a text and then pass it through
 * `splitCode`, which moves a code in brackets out of it. A usable code that stands in a field of
 * its own wins over the one in brackets.
 */
import { asRecord } from "@/services/isRecord";
import type { VoiceServerError, VoiceTransportError } from "./types";

/** Servers put a code before the message: "[SESSION_REPLACED] …". */
function splitCode(message: string): { message: string; code?: string } {
  // "[BUSY] try later" gives the code BUSY and the message "try later". A bare "[BUSY]" has an
  // empty rest, so the whole text stays as the message. Without a match both parts are undefined.
  const [, code, rest] = /^\[([A-Z_]+)\]\s*(.*)$/s.exec(message) ?? [];
  return { message: rest || message, code };
}

const nonBlank = (value: unknown) => (typeof value === "string" && value.trim() ? value : undefined);

function messageOf(kind: string, cause: unknown): string {
  const unknown = `${kind} error`;
  if (cause instanceof Error || typeof cause === "string") {
    return (typeof cause === "string" ? cause : cause.message) || unknown;
  }
  if (typeof cause !== "object" || cause === null) return unknown;
  const { message, reason, type } = cause as Record<string, unknown>;
  const told = nonBlank(message) ?? nonBlank(reason);
  if (told) return told;
  // An event with the type "close" on a socket reads "ws close".
  if (typeof type === "string") return `${kind} ${type}`;
  try {
    // Throws on an object that contains itself, hence the plain text as a last resort.
    return JSON.stringify(cause);
  } catch {
    return unknown;
  }
}

/** Sockets, streams and requests fail with all sorts of things. */
export function normalizeTransportError(kind: "ws" | "sse", cause: unknown): VoiceTransportError {
  const { message, code } = splitCode(messageOf(kind, cause));
  const ownCode = (cause as { code?: unknown } | null | undefined)?.code;
  // A code of 0 is kept as "0"; only undefined, null and "" give way to the code in brackets.
  return {
    message,
    code: ownCode === undefined || ownCode === null || ownCode === "" ? code : String(ownCode),
    fatal: true,
    cause,
    ...(cause instanceof Error && { stack: cause.stack }),
  };
}

function readData(data: unknown): Record<string, unknown> {
  if (typeof data !== "string") return asRecord(data);
  try {
    return asRecord(JSON.parse(data));
  } catch {
    // A string that is not JSON is itself the message.
    return { message: data };
  }
}

export function normalizeServerErrorData(value: unknown): VoiceServerError {
  const data = readData(value);
  const { message, code } = splitCode(String(data.message ?? "voice error"));
  const texts = (["reason", "turnId", "streamId", "userText"] as const).filter(
    (name) => typeof data[name] === "string",
  );
  return {
    origin: "server",
    message,
    code: data.code ? String(data.code) : (code ?? ""),
    ...Object.fromEntries(texts.map((name) => [name, data[name]])),
    ...(typeof data.fatal === "boolean" && { fatal: data.fatal }),
  };
}
