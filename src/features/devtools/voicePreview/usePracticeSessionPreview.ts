/*
 * Acts out a practice chat with a local store and timers. The operations write to the store, the
 * hook renders from it, and the simulated microphone and playback clock follow its flags. A spoken
 * turn goes from `startPractice` through `stopPractice` to `reply`, and a typed one starts at
 * `reply`; both end in `commit`, which moves the live texts into `rounds`. Whatever begins or
 * breaks off a turn first cancels the pending steps of the one before.
 */
import { useState } from "react";
import { createStore, useStore } from "zustand";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { NEW_PRACTICE } from "@/features/talk/practiceSession/practiceHandle";
import { answerPreviewBoard } from "./boardAnswer";
import {
  PREVIEW_HISTORY,
  PREVIEW_LIVE_AI_TEXT,
  PREVIEW_LIVE_USER_TEXT,
  PREVIEW_SUMMARY,
} from "./chatFixtures";
import { growingTranscript } from "./practiceScenarios";
import type { PracticePreviewState } from "./scenario";
import { findVoicePreviewScenario } from "./scenarios";
import { speechMs, usePreviewPlaybackClock, useSimulatedMicSignal } from "./simulatedVoice";
import { type PreviewTimers, usePreviewTimers, useScenarioTimeline } from "./timeline";

const FIRST_WORD_MS = 700;
const RECOGNITION_MS = 900;
const THINKING_MS = 1200;
const REPLAY_LOADS_MS = 700;
const REPLAY_ENDS_MS = 3700;
const HISTORY_LOADS_MS = 1200;

const PRACTICE_BASE_STATE: PracticePreviewState = {
  ...NEW_PRACTICE,
  rounds: PREVIEW_HISTORY,
  isLoadingHistory: false,
  currentSessionId: "preview-session",
};

/**
 * The live turn at rest. It is spread first, so that a patch names only what differs and nothing
 * of an earlier turn is left over.
 */
const IDLE = {
  isPracticeActive: false,
  isRecording: false,
  isVoiceTurnProcessing: false,
  isAwaitingAiResponse: false,
  isTtsPlaying: false,
  showLiveTurn: false,
  currentUserText: "",
  currentAiText: "",
  stage: "",
} as const;

/**
 * What remains for the store's operations once the state and the three getters of the playback
 * clock are taken out; the hook adds those itself.
 */
type Operations = Omit<
  PracticeSessionHandle,
  keyof PracticePreviewState | "getAudioPlayedMs" | "getAudioCeilChars" | "getPlaybackRms"
>;

/**
 * `turn` and `replay` are separate groups, so stopping a replay leaves a running reply alone.
 */
function createPracticePreview(
  session: Partial<PracticePreviewState> | undefined,
  turn: PreviewTimers,
  replay: PreviewTimers,
) {
  const store = createStore<PracticePreviewState>(() => ({ ...PRACTICE_BASE_STATE, ...session }));
  const apply = (patch: Partial<PracticePreviewState>) => store.setState(patch);

  function commit() {
    const {
      currentUserText: userText,
      currentAiText: aiText,
      currentSessionId: sessionId,
    } = store.getState();
    // With nothing said on either side no round is added.
    if (!userText && !aiText) return apply(IDLE);
    const [localId, createdAt] = [`preview-${Date.now()}`, new Date().toISOString()];
    // `turn` is the number of rounds before this one: after three rounds the new one gets 3.
    store.setState(({ rounds }) => ({
      ...IDLE,
      rounds: [...rounds, { localId, sessionId, userText, aiText, turn: rounds.length, createdAt }],
    }));
  }

  function reply(currentUserText: string) {
    apply({ ...IDLE, showLiveTurn: true, currentUserText, isAwaitingAiResponse: true, stage: "THINKING" });
    turn.schedule(THINKING_MS, () =>
      apply({
        isAwaitingAiResponse: false,
        currentAiText: PREVIEW_LIVE_AI_TEXT,
        isTtsPlaying: true,
        stage: "SPEAKING",
      }),
    );
    // Both steps are counted from now, not from each other. A reply of 140 characters would be
    // committed after 1200 + 10000 + 600 = 11800 ms.
    turn.schedule(THINKING_MS + speechMs(PREVIEW_LIVE_AI_TEXT), commit);
  }

  const operations: Operations = {
    setTextDraft: (textDraft) => apply({ textDraft }),
    async startPractice() {
      turn.cancelAll();
      apply({
        ...IDLE,
        isPracticeActive: true,
        isRecording: true,
        showLiveTurn: true,
        stage: "STREAMING_STT",
      });
      for (const { atMs, patch = {} } of growingTranscript(PREVIEW_LIVE_USER_TEXT, FIRST_WORD_MS)) {
        turn.schedule(atMs, () => apply(patch));
      }
    },
    async stopPractice() {
      // Stops the words that are still to come, which would otherwise change the text during
      // recognition.
      turn.cancelAll();
      apply({ isPracticeActive: false, isRecording: false, isVoiceTurnProcessing: true });
      // The reply gets the full text, however many words had appeared by then.
      turn.schedule(RECOGNITION_MS, () => reply(PREVIEW_LIVE_USER_TEXT));
    },
    // The draft is read at the moment of the call. A message of blanks ends here and leaves the
    // draft in place.
    async sendText(text = store.getState().textDraft) {
      const message = text.trim();
      if (!message) return;
      turn.cancelAll();
      apply({ textDraft: "" });
      reply(message);
    },
    // Keeps what is on show as a round. During thinking that is the user's text with an empty
    // answer.
    interruptResponse() {
      turn.cancelAll();
      commit();
    },
    async loadHistory(before) {
      // Without `before` nothing is loaded, and the answer is the number of rounds at hand.
      if (!before) return store.getState().rounds.length;
      apply({ historyLoadingMore: true });
      turn.schedule(HISTORY_LOADS_MS, () => apply({ historyLoadingMore: false, historyHasMore: false }));
      return 0;
    },
    async playRoundAudio(key) {
      // Otherwise the end of an earlier replay would clear the key of this one.
      replay.cancelAll();
      apply({ loadingRoundKey: key, playingRoundKey: undefined });
      replay.schedule(REPLAY_LOADS_MS, () => apply({ loadingRoundKey: undefined, playingRoundKey: key }));
      // Counted from the tap, so the round plays for 3700 - 700 = 3000 ms.
      replay.schedule(REPLAY_ENDS_MS, () => apply({ playingRoundKey: undefined }));
    },
    stopRoundAudio() {
      replay.cancelAll();
      apply({ loadingRoundKey: undefined, playingRoundKey: undefined });
    },
    getReplayAudioPlayedMs: () => 0,
    dismissError() {
      // A replaced session keeps its error on show.
      if (store.getState().errorKind !== "session_replaced") apply({ error: "", errorKind: undefined });
    },
    async resumeSession() {},
    async endSession() {},
    sendBoardAnswer: answerPreviewBoard,
  };
  return { store, apply, operations };
}

/** A chat as `usePracticeSession` gives it, without a server, a microphone or a sound. */
export function usePracticeSessionPreview(
  _token: string | null,
  _personaKey: string,
  { previewScenarioId }: { previewScenarioId: string },
): PracticeSessionHandle {
  const found = findVoicePreviewScenario(previewScenarioId);
  const scenario = found?.target === "practice" ? found : undefined;
  const turn = usePreviewTimers();
  const replay = usePreviewTimers();
  // Built on the first render only, which also keeps `apply` stable for the timeline.
  const [{ store, apply, operations }] = useState(() =>
    createPracticePreview(scenario?.session, turn, replay),
  );
  // `summaryAfterRoundSeq` is turned into the map below instead of being handed out.
  const { summaryAfterRoundSeq, ...state } = useStore(store);
  useScenarioTimeline(scenario?.timeline, apply);
  useSimulatedMicSignal(state.isPracticeActive || state.isRecording);
  const voice = usePreviewPlaybackClock(state.isTtsPlaying, state.currentAiText);
  return {
    ...state,
    liveTurnId: state.showLiveTurn ? "preview-live-turn" : "",
    roundSeqToSummaryMap:
      summaryAfterRoundSeq === undefined ? NO_SUMMARIES : new Map([[summaryAfterRoundSeq, PREVIEW_SUMMARY]]),
    ...operations,
    ...voice,
  };
}

/**
 * One shared map, so that its identity does not change with each render.
 */
const NO_SUMMARIES: PracticeSessionHandle["roundSeqToSummaryMap"] = new Map();
