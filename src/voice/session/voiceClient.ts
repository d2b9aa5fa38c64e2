import { MODE } from "@/voice/protocol";
import { createMessageSession } from "./messageSession";
import { createRealtimeSession } from "./realtimeSession";
import type { VoiceSessionServices } from "./sessionServices";
import type { VoiceClient, VoiceSessionOptions } from "./types";

/** The one way to talk with a tutor: in a chat, or in a call. */
export const createVoiceClient = (
  services: VoiceSessionServices,
  options: VoiceSessionOptions,
): VoiceClient =>
  options.mode === MODE.Realtime
    ? createRealtimeSession(services, options)
    : createMessageSession(services, options);
