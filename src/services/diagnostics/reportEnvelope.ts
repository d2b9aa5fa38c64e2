import type { Envelope } from "@sentry/core";

const CHUNK = 8192;

/** Base64 by way of a binary string, the only road that all our engines share. */
export function toBase64(bytes: Uint8Array): string {
  let binary = "";
  for (let start = 0; start < bytes.length; start += CHUNK) {
    binary += String.fromCharCode(...bytes.subarray(start, start + CHUNK));
  }
  return btoa(binary);
}

export const fromBase64 = (base64: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));

type EventPayload = { exception?: { values?: { mechanism?: { handled?: boolean; type?: string } }[] } };

/** An error that nothing caught takes the app down with it, unlike one in a promise or in a browser page. */
const isHardCrash = (payload: EventPayload): boolean =>
  payload.exception?.values?.some(
    ({ mechanism }) => mechanism?.handled === false && mechanism.type === "onerror",
  ) ?? false;

export function encodeReportingEnvelope(
  envelope: Envelope,
  serialize: (envelope: Envelope) => string | Uint8Array,
): { base64: string; hardCrashed: boolean } {
  const serialized = serialize(envelope);
  const [, items] = envelope;
  return {
    base64: toBase64(typeof serialized === "string" ? new TextEncoder().encode(serialized) : serialized),
    hardCrashed: items.some(
      ([header, payload]) => header.type === "event" && isHardCrash(payload as EventPayload),
    ),
  };
}
