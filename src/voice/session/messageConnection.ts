import { inTime } from "@/platform/clock";
import { createSingleFlight } from "@/services/singleFlight";
import type { MessageData, RtviEnvelope } from "@/voice/protocol";
import type { MessageTransport } from "@/voice/transport";
import { recentSessionFetch } from "./recentSessionFetch";
import type { VoiceSessionServices } from "./sessionServices";
import type { VoiceSessionOptions } from "./types";

/** A server that has not opened a session by then leaves the learner waiting no longer. */
const LONGEST_START_MS = 15_000;
const TOO_LATE = "voice session creation timed out";

interface MessageOwner {
  personaKey(): string;
  audioCodecs(): string[];
  onEnvelope(envelope: RtviEnvelope): void;
  onError(cause: unknown): void;
  onPlanCard(card: MessageData): void;
}

/** Keeps the server's session for a conversation that goes one request at a time. */
export function createMessageConnection(
  services: Pick<VoiceSessionServices, "createMessageTransport" | "fetch" | "clock">,
  owner: MessageOwner,
) {
  let transport: MessageTransport | undefined;
  const creation = createSingleFlight<void>();

  function current(): MessageTransport {
    if (!transport) throw new Error("voice session transport unavailable");
    return transport;
  }

  function requireSame(own: MessageTransport) {
    if (transport !== own) throw new Error("voice session transport changed");
  }

  async function ensureSession() {
    if (current().currentSessionId) return;
    await creation.run(async () => {
      const own = current();
      if (own.currentSessionId) return;
      const session = own.createSession(owner.personaKey());
      const { sessionId } = await inTime(services.clock, LONGEST_START_MS, session, TOO_LATE);
      if (transport !== own) await own.endSessionById(sessionId).catch(() => {});
      requireSame(own);
    });
  }

  return {
    isOpen: () => transport !== undefined,
    connect({ sseBaseUrl = "", sseHeaders, sseFetchImpl, scene, recentIntent }: VoiceSessionOptions) {
      transport ??= services.createMessageTransport({
        baseUrl: sseBaseUrl,
        headers: () => sseHeaders?.() ?? {},
        audioUpload: "json-base64",
        audioCodecs: owner.audioCodecs(),
        scene,
        fetchImpl: recentSessionFetch(sseFetchImpl ?? services.fetch, () => recentIntent?.()),
        callbacks: { onEnvelope: owner.onEnvelope, onError: owner.onError, onPlanCard: owner.onPlanCard },
      });
    },
    ensureSession,
    /** `submit` runs once there is a session; it is given the transport that has it. */
    async submit(submit: (transport: MessageTransport) => Promise<void>) {
      const own = current();
      await ensureSession().finally(() => requireSame(own));
      await submit(own);
    },
    abort: () => transport?.abort(),
    disconnect() {
      const left = transport;
      transport = undefined;
      creation.reset();
      left?.endSession().catch(() => {});
    },
  };
}
