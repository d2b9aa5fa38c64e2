/*
 * Joins the microphone permission, the voice recorder, the take recorder and the player into the
 * one object that the screen works with. The phase, the take and its problem come from the take
 * recorder through setState, the running time from the device, and isPlaying from the player. A
 * new recording silences the player before it begins.
 */
import { useEffect, useState } from "react";
import { keepSoundAs } from "@/audio/keepSound";
import { createListenBack } from "@/audio/listenBack";
import { createManagedFilePlayer, type ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { openVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { systemClock } from "@/platform/clock";
import {
  type AutomaticErrorContext,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { createTakeRecorder, NO_TAKE } from "./takeRecorder";

const keepSound = keepSoundAs("cache/assessment-speaking-playback.wav");

export type Take = ReturnType<typeof useTake>;

/** The learner's answer: recorded, listened to, and recorded again. */
export function useTake({ minSeconds, maxSeconds }: { minSeconds: number; maxSeconds: number }) {
  const { ensureGranted, isBlocked, openSettings } = useMicrophonePermission();
  const [state, setState] = useState(NO_TAKE);
  // The device counts this for display; the length of the take itself is measured by the take
  // recorder.
  const [recordedMs, setRecordedMs] = useState(0);
  const [isPlaying, setPlaying] = useState(false);
  // Built once, on the first render, and kept: minSeconds, maxSeconds and ensureGranted of later
  // renders do not reach these objects.
  const [{ recorder, listening }] = useState(() => {
    const listening = createListenBack<ManagedFilePlayerCore>(
      {
        acquire: (lifecycle) => acquireAudio("playback", lifecycle),
        release: releaseAudio,
        isOwner: isAudioOwner,
        keepSound,
        createSound: (uri) => createManagedFilePlayer({ uri }),
      },
      "assessment-speaking",
      setPlaying,
    );
    const device = openVoiceRecorder(
      {
        durationTickMs: 250,
        maxDurationMs: maxSeconds * 1000,
        // recorder is declared further down, so this callback must not run before the initializer
        // is done. At the limit the recording ends as by a press, so the answer is kept.
        onMaxDurationReached: () => void recorder.stop(),
        onCaptureFailed: (reason) => recorder.onCaptureFailed(reason),
      },
      // The time stays in sight until the recording has been put away.
      ({ isRecording, recordingDurationMs }) => isRecording && setRecordedMs(recordingDurationMs),
    );
    const recorder = createTakeRecorder<AutomaticErrorContext>(
      {
        clock: systemClock,
        ensureGranted,
        recorder: device,
        acquireAudio,
        releaseAudio,
        captureContext: captureAutomaticErrorContext,
        // moment becomes the state in the nested context; the spread carries what was captured as
        // the recording began.
        report: (moment, error, expected, context) =>
          void reportAutomaticError({
            ...context,
            category: "audio",
            errorCode: "ASSESSMENT_RECORD_FAILED",
            operation: "assessment_speaking_record",
            screen: "AssessmentSpeaking",
            error,
            expected,
            finalFailure: true,
            context: { state: moment },
          }),
        silence: listening.stop,
      },
      minSeconds,
      setState,
    );
    return { recorder, listening };
  });
  useEffect(() => {
    recorder.open();
    // Leaving in the middle of a recording drops it, since close() makes no take of the chunks.
    return () => {
      recorder.close();
      listening.stop();
    };
  }, [recorder, listening]);

  return {
    ...state,
    recordedSeconds: recordedMs / 1000,
    isPlaying,
    isBlocked,
    openSettings,
    record: recorder.record,
    stop: recorder.stop,
    forgetProblem: recorder.forgetProblem,
    silence: listening.stop,
    listen() {
      // A press during playback stops it; without a take nothing happens.
      if (isPlaying) listening.stop();
      else if (state.take) void listening.play(state.take.pcm);
    },
  };
}
