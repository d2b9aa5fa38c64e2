/*
 * Ties one speaker to the life of a component. The speaker gets the app's audio session, file,
 * device voice and logging functions through `services`, and setState as its way to report, so a
 * state it reports renders the component again. The hook hands back that state together with the
 * speaker's own methods.
 */
import { useEffect, useState } from "react";
import { createManagedFilePlayer } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { recordDiagnostic } from "@/services/diagnostics/log";
import { speakWithDeviceTts, stopDeviceTts } from "./deviceTts";
import {
  discardLocalTtsFile,
  ensureTtsLocalFile,
  peekLocalTtsFile,
  resolveTtsPlaybackIdentity,
} from "./ttsFiles";
import { resolveLang } from "./ttsServer";
import { createTtsSpeaker, SILENT, type SpeakOptions, type TtsServices } from "./ttsSpeaker";

export type { SpeakOptions };

const services: TtsServices = {
  acquire: (lifecycle) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  resolveLanguage: resolveLang,
  findLocalFile: peekLocalTtsFile,
  fetchLocalFile: ensureTtsLocalFile,
  discardLocalFile: discardLocalTtsFile,
  resolveIdentity: resolveTtsPlaybackIdentity,
  createPlayer: (uri) => createManagedFilePlayer({ uri }),
  speakWithDevice: speakWithDeviceTts,
  stopDevice: stopDeviceTts,
  record: (event, data, level) => recordDiagnostic("tts", event, data, { level }),
  watchFailures() {
    // Taken when watching begins, so a failure that comes later is reported with the context of
    // the start.
    const account = captureAutomaticErrorContext();
    return (errorCode, operation, error, context) => {
      void reportAutomaticError({
        ...account,
        category: "audio",
        errorCode,
        operation,
        screen: "TextToSpeech",
        error,
        finalFailure: true,
        context: { ...context },
      });
    };
  },
  clock: systemClock,
};

/** A screen's voice. The source tells the server what it speaks: "word", "sentence", "review". */
export function useTextToSpeech(source = "") {
  const [state, setState] = useState(SILENT);
  // The initializer runs for the first render only: later renders keep this speaker, and a
  // `source` that changes afterwards doesn't reach it.
  const [speaker] = useState(() => createTtsSpeaker(services, source, setState));
  // What mount returns becomes the effect's cleanup, which React runs when the component goes.
  useEffect(() => speaker.mount(), [speaker]);
  const { speak, stop, pause, resume, preload } = speaker;
  return { ...state, speak, stop, pause, resume, preload };
}
