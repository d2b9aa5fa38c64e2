/*
 * Binds a voice client to the life of a React component. The first render creates the client, each
 * commit hands it the newest options, and unmounting disconnects it. Its state comes in through a
 * subscription, so a change in the client draws the screen again.
 */
import { useEffect, useState, useSyncExternalStore } from "react";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { logVoiceDebug } from "@/audio/voiceLog";
import { systemClock } from "@/platform/clock";
import { streamingFetch } from "@/platform/outside/streamingFetch";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { recordDiagnosticError } from "@/services/diagnostics/log";
import { createAudioSink } from "@/voice/nativeStreamSink";
import { recordVoiceEnvelope } from "@/voice/trace/voiceTrace";
import { SseRtviTransport } from "@/voice/transports/sseRtviTransport";
import { WsRtviTransport } from "@/voice/transports/wsRtviTransport";
import type { VoiceSessionServices } from "./sessionServices";
import type { VoiceSessionHandle, VoiceSessionOptions } from "./types";
import { createVoiceClient } from "./voiceClient";

export const voiceSessionServices: VoiceSessionServices = {
  createSocket: (options) => new WsRtviTransport(options),
  createMessageTransport: (options) => new SseRtviTransport(options),
  fetch: streamingFetch,
  createSink: createAudioSink,
  acquireAudio,
  releaseAudio,
  isAudioOwner,
  clock: systemClock,
  log: logVoiceDebug,
  recordEnvelope: recordVoiceEnvelope,
  recordError: recordDiagnosticError,
  captureErrorContext: captureAutomaticErrorContext,
  reportError: reportAutomaticError,
};

/** A conversation that lasts as long as its screen. */
export function useVoiceSession(options: VoiceSessionOptions): VoiceSessionHandle {
  // The initializer runs for the first render only, so the mode given then decides between call
  // and chat. Later options arrive through `setOptions`.
  const [session] = useState(() => createVoiceClient(voiceSessionServices, options));
  // Has no dependency list on purpose: it runs after each commit, or callbacks would keep seeing
  // the values of an old render.
  useEffect(() => session.setOptions(options));
  useEffect(() => session.disconnect, [session]);
  // `getState` must return the same object until something changes, or React would render without
  // end.
  const state = useSyncExternalStore(session.subscribe, session.getState);
  return { ...state, ...session };
}
