/*
 * Ties the preview player to the app's audio session, network calls, clock and error reports, and
 * gives it to a component as a hook. The services are shared, while each mounted component has its
 * own player, whose onChange is the state setter, so every step draws the component again. The
 * hook passes its current languages along with each call, and leaving the screen ends the sample
 * and drops the preloaded one.
 */
import { useEffect, useState } from "react";
import { waitUntilAudioReady } from "@/audio/audioReady";
import { createManagedFilePlayer, type ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import {
  fetchCustomPersonaPreview,
  fetchPersonaPreview,
  type VoicePersona,
} from "@/features/tutors/personasApi";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import {
  createPreviewPlayer,
  type PersonaPreviewError,
  type PreviewServices,
  type PreviewTarget,
  QUIET,
} from "./previewPlayer";

export type { PersonaPreviewError, PreviewTarget };

const services: PreviewServices<ManagedFilePlayerCore> = {
  acquire: (lifecycle) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  fetchPresetUrl: (personaKey, { lang, commLang }) => fetchPersonaPreview(personaKey, lang, commLang),
  fetchCustomUrl: fetchCustomPersonaPreview,
  createPlayer: (uri, options) => createManagedFilePlayer({ uri }, options),
  untilLoaded: (player) => waitUntilAudioReady(player),
  watchFailures() {
    // Caught when a sample begins and spread into the report later, so the report keeps the
    // context of the press even if that has changed since.
    const account = captureAutomaticErrorContext();
    return (error) =>
      void reportAutomaticError({
        ...account,
        category: "audio",
        errorCode: "PERSONA_PREVIEW_FAILED",
        operation: "persona_preview",
        screen: "PersonaPreview",
        error,
        finalFailure: true,
      });
  },
  clock: systemClock,
};

/** Samples of the tutors' voices, in the language that is learned and with the learner's own as a help. */
export function usePersonaPreview(lang: string, commLang?: string) {
  const [state, setState] = useState(QUIET);
  // The initializer runs once for a mounted component; a new player on a later render would lose
  // the turn, the timer and the preloaded sound of the old one.
  const [preview] = useState(() => createPreviewPlayer(services, setState));
  // The effect only returns leave, which React calls as the clean-up when the component goes away.
  useEffect(() => preview.leave, [preview]);
  // Read at the moment of a call: a change of language does not stop a running sample, but counts
  // from the next press.
  const languages = { lang, commLang };
  return {
    /** Of the same tutor again: stops. */
    play: (target: PreviewTarget) => preview.play(target, languages),
    stop: preview.stop,
    /** Loads a sample that is likely to be asked for. */
    preloadPresetPlayer: ({ key }: VoicePersona) => preview.preload(key, languages),
    releasePreloadedPreset: preview.releasePreloaded,
    // Fetches addresses for several tutors, whereas preloadPresetPlayer loads the sound of one and
    // replaces the one loaded before.
    prefetchPresets: (tutors: VoicePersona[]) =>
      preview.prefetch(
        tutors.map(({ key }) => key),
        languages,
      ),
    isPlaying: state.phase === "playing",
    isLoading: state.phase === "loading",
    previewingKey: state.previewingKey,
    error: state.error,
  };
}
