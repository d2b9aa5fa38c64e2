/*
 * Ties the capture machine to the real microphone, encoder, player and transcription request, and
 * gives its state to React. Chunks and failures go from the recorder into the machine, and the
 * machine's changes come back through setState. Volume takes a path of its own, straight from the
 * recorder.
 */
import { useEffect, useState } from "react";
import { keepSoundAs } from "@/audio/keepSound";
import { createManagedFilePlayer } from "@/audio/managedFilePlayer";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { openVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { createSttEncoder } from "@/audio/stt/sttEncoder";
import { logVoiceDebug } from "@/audio/voiceLog";
import { transcribeExpressAudio } from "@/features/stories/express/api";
import { systemClock } from "@/platform/clock";
import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import {
  type AutomaticErrorContext,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { createVoiceCapture, NOTHING_CAPTURED } from "./voiceCapture";

const keepSound = keepSoundAs("cache/express-playback.wav");

/**
 * The context is spread first, so the fixed fields win over it. Nobody awaits the report.
 */
const reportExpressVoiceFailure = (
  errorCode: string,
  operation: string,
  error: unknown,
  context?: AutomaticErrorContext,
) =>
  void reportAutomaticError({
    ...context,
    category: "voice",
    errorCode,
    operation,
    screen: "Express",
    error,
    finalFailure: true,
  });

export function useVoiceCapture() {
  const { ensureGranted, isBlocked, openSettings } = useMicrophonePermission();
  const [state, setState] = useState(NOTHING_CAPTURED);
  const [micVolume, setMicVolume] = useState(0);
  // The initialiser runs once per mount, so one machine lives through all renders and keeps the
  // services of the first.
  const [capture] = useState(() => {
    // The recorder and the machine need each other. The callback reads `machine` when it is
    // called, so it must not fire before the line that creates it has finished.
    const recorder = openVoiceRecorder(
      { durationTickMs: 0, onCaptureFailed: (reason) => machine.onCaptureFailed(reason) },
      (recording) => setMicVolume(recording.micVolume),
    );
    const machine = createVoiceCapture<AutomaticErrorContext>(
      {
        clock: systemClock,
        ensureGranted,
        recorder,
        acquireAudio,
        releaseAudio,
        isAudioOwner,
        encoder: createSttEncoder(nativePcmStreamPlayer),
        transcribe: transcribeExpressAudio,
        keepSound,
        createPlayer: (uri) => createManagedFilePlayer({ uri }),
        captureContext: captureAutomaticErrorContext,
        report: reportExpressVoiceFailure,
        log: logVoiceDebug,
      },
      setState,
    );
    return machine;
  });
  // Opening connects the chunks; closing on unmount ends a running take and frees the encoder.
  useEffect(() => {
    capture.open();
    return capture.close;
  }, [capture]);
  return { ...state, capture, micVolume, isBlocked, openSettings };
}
