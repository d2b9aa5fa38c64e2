import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useEffectEvent, useState, useSyncExternalStore } from "react";
import { queryClient } from "@/data/queryClient";
import { useWordSnapVoice } from "@/features/lab/wordsnap/voice/useWordSnapVoice";
import { onAppStateChange } from "@/platform/appState";
import { systemClock } from "@/platform/clock";
import { generateUUID } from "@/platform/device";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { submitWordSnapProgress, type WordSnapProgressSubmission } from "./api";
import { createWordSnapGame } from "./game";
import type { WordSnapPackDetail } from "./packs";
import { useWordSnapAudio } from "./useWordSnapAudio";

const SENDING = {
  category: "learning",
  errorCode: "WORDSNAP_PROGRESS_SUBMIT_FAILED",
  operation: "wordsnap_progress_submit",
  screen: "WordSnapGame",
} as const;

async function sendProgress(slug: string, submission: WordSnapProgressSubmission) {
  await withFailureReport(SENDING, () => submitWordSnapProgress(slug, submission));
  // Whoever is back among the packs, or at one with no difficulty chosen yet, still sees the score before.
  for (const queryKey of [["wordSnapPacks"], ["wordSnapPack", ""]]) {
    void queryClient.invalidateQueries({ queryKey });
  }
}

/** The game with one pack, with its voice and its ears. */
export function useWordSnapGame(pack: WordSnapPackDetail) {
  const sounds = useWordSnapAudio();
  const [game] = useState(() =>
    createWordSnapGame({ clock: systemClock, sounds, newAttemptId: generateUUID, sendProgress }, pack),
  );
  useEffect(() => game.close, [game]);
  const state = useSyncExternalStore(game.subscribe, game.getState);
  const { session, items, shownResult, fatalError, isFeedbackPaused } = state;
  const item = items[Math.min(session.currentIndex, items.length - 1)];
  const isPlaying = session.phase === "quiz" && !fatalError && item !== undefined;

  const voice = useWordSnapVoice({
    active: isPlaying && !shownResult,
    item,
    candidates: items.flatMap(({ answers }) => answers.map(({ text }) => text)),
    questionKey: `${item?.id ?? "none"}:${session.currentIndex}`,
    onResult: game.giveFeedback,
    onCountdownCue: sounds.playCountdown,
    stopCountdownCue: sounds.stopCaptureCue,
    shouldSendAudio: sounds.canSendAudio,
    onFatalError: game.fail,
  });

  const isPaused = shownResult ? isFeedbackPaused : voice.state === "paused";

  function togglePause() {
    if (shownResult) {
      if (isPaused) game.resumeFeedback();
      else game.pauseFeedback();
    } else if (isPaused) voice.resume();
    else voice.pause();
  }

  // Behind a call that has come in, the next question would take the microphone away from it.
  const leave = useEffectEvent(() => {
    if (isPlaying && !isPaused) togglePause();
  });
  useFocusEffect(useCallback(() => () => leave(), []));
  // The next question would listen, and count, while nobody looks. One that is open ends with its microphone.
  useEffect(
    () =>
      onAppStateChange((appState) => {
        if (appState === "background" && game.getState().shownResult) leave();
      }),
    [game],
  );

  const { start, dismissError } = game;
  return { ...state, item, voice, isPaused, togglePause, start, dismissError };
}
