/*
 * Connects the audition player to the app and to React. The services object gives the player its
 * audio session, manifest, file players, error reports and clock; the hook creates one player per
 * mounted component, mirrors its state into React and hands out its controls. Progress travels
 * apart from that state, through an Animated.Value.
 */
import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { createManagedFilePlayer } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { type AuditionServices, createAuditionPlayer, openingState } from "./auditionPlayer";
import type { AuditionPhase } from "./auditionRules";
import { loadShowcaseManifest } from "./clips";
import { type ShowcaseTutorId, showcaseClipUrl } from "./showcase";
import { SHOWCASE_CDN_BASE } from "./showcaseHost";

const services: AuditionServices = {
  acquire: (lifecycle) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  loadManifest: loadShowcaseManifest,
  createPlayer: (tutor, line) =>
    createManagedFilePlayer({ uri: showcaseClipUrl(SHOWCASE_CDN_BASE, tutor, line, 720) }),
  // The account context is taken when watching starts and not when something fails, so a later
  // report carries the context of that moment. The report's promise is not awaited.
  watchFailures() {
    const account = captureAutomaticErrorContext();
    return (reason, error) =>
      void reportAutomaticError({
        ...account,
        category: "audio",
        errorCode: "TUTOR_AUDITION_FAILED",
        operation: "tutor_audition",
        screen: "TutorAudition",
        error,
        finalFailure: true,
        context: { reason },
      });
  },
  clock: systemClock,
};

export type TutorAuditionPlayer = ReturnType<typeof useTutorAuditionPlayer>;

/** The voice of the tutors who introduce themselves. */
export function useTutorAuditionPlayer(
  initialTutor: ShowcaseTutorId,
  initialPhase: AuditionPhase = "loading",
) {
  // The arguments count on the first render alone; passing another tutor later doesn't change the
  // state.
  const [state, setState] = useState(() => openingState(initialTutor, initialPhase));
  const [progress] = useState(() => new Animated.Value(0));
  // The lazy initialiser keeps one player across renders, and that player starts from the same
  // state object the first render shows. Setting progress on the animated value avoids a React
  // render for each step.
  const [player] = useState(() =>
    createAuditionPlayer(services, state, setState, (share) => progress.setValue(share)),
  );
  // What mount returns is the effect's cleanup, so the player is closed down through it when the
  // component goes away.
  useEffect(() => player.mount(), [player]);
  // The methods are taken off the player and called on their own, so they must not depend on
  // `this`.
  const { play, pause, resume, stop, setMuted, getAudioPlayedMs, getPlaybackLevel } = player;
  return { ...state, progress, play, pause, resume, stop, setMuted, getAudioPlayedMs, getPlaybackLevel };
}
