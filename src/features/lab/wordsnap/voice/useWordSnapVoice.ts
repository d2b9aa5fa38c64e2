import { useEffect, useState, useSyncExternalStore } from "react";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { openVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { acquireAudio, releaseAudio } from "@/audio/session";
import { openSttSocket } from "@/audio/stt/useSttSocket";
import { createVoiceSession } from "@/features/tutors/api";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { createWordSnapVoice } from "./voiceEngine";
import type { WordSnapVoiceOptions, WordSnapVoiceServices } from "./voiceServices";

const services: Omit<WordSnapVoiceServices, "ensureMicrophone"> = {
  clock: systemClock,
  openRecorder: openVoiceRecorder,
  openRecognition: openSttSocket,
  createVoiceToken: createVoiceSession,
  acquireAudio,
  releaseAudio,
  captureErrorContext: captureAutomaticErrorContext,
  reportError: reportAutomaticError,
};

/** Asks the question that its options name, and listens. */
export function useWordSnapVoice(options: WordSnapVoiceOptions) {
  const { ensureGranted } = useMicrophonePermission();
  const [voice] = useState(() =>
    createWordSnapVoice({ ...services, ensureMicrophone: ensureGranted }, options),
  );
  useEffect(() => voice.setOptions(options));
  useEffect(voice.open, [voice]);
  const state = useSyncExternalStore(voice.subscribe, voice.getState);
  return { ...state, pause: voice.pause, resume: voice.resume };
}
