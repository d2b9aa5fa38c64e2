import type { Envelope } from "@sentry/core";
import { encodeBase64 } from "@/platform/storage/base64";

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
    base64: encodeBase64(typeof serialized === "string" ? new TextEncoder().encode(serialized) : serialized),
    hardCrashed: items.some(
      ([header, payload]) => header.type === "event" && isHardCrash(payload as EventPayload),
    ),
  };
}
