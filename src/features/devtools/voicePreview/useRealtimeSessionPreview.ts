/*
 * Acts out a call with a local store and timers. Pressing to talk lets a transcript grow word by
 * word, letting go turns it into the user's text, and after a pause the answer is spoken and
 * `commit` files both as a round. The hook joins the store's state with the plan from the shared
 * store, the operations and a playback clock. All steps of a turn share one timer group, so a new
 * press or the end of the call drops what is pending.
 */
import { useEffect, useState } from "react";
import { createStore, useStore } from "zustand";
import {
  NEW_CALL,
  type RealtimeSessionHandle,
  type RealtimeSessionOperations,
  type RealtimeSessionState,
} from "@/features/talk/call/session/callHandle";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import { answerPreviewBoard } from "./boardAnswer";
import {
  PREVIEW_CALL_LIVE_AI_TEXT,
  PREVIEW_CALL_LIVE_USER_TEXT,
  PREVIEW_CALL_ROUNDS,
  PREVIEW_CALL_SESSION_ID,
} from "./callFixtures";
import type { RealtimePreviewScenario } from "./scenario";
import { findVoicePreviewScenario } from "./scenarios";
import { speechMs, usePreviewPlaybackClock, useSimulatedMicSignal } from "./simulatedVoice";
import { type PreviewTimers, usePreviewTimers, useScenarioTimeline } from "./timeline";

const WORD_MS = 320;
const REPLY_MS = 1100;

/**
 * An open call that waits for speech. A scenario's `session` is laid over it and may change any of
 * these.
 */
const REALTIME_BASE_STATE: RealtimeSessionState = {
  ...NEW_CALL,
  inCall: true,
  isWsOpen: true,
  callConnected: true,
  isRecording: true,
  warmupState: "warm",
  stage: "WAITING_SPEAK",
  rounds: PREVIEW_CALL_ROUNDS,
  currentSessionId: PREVIEW_CALL_SESSION_ID,
};

/**
 * The live turn at rest, spread first wherever a turn begins or ends, so that no text of the last
 * one stays.
 */
const WAITING = {
  transcript: "",
  currentUserText: "",
  currentAiText: "",
  liveTurnId: "",
  isTtsPlaying: false,
  showLiveTurn: false,
  stage: "WAITING_SPEAK",
} as const;

type Operations = Omit<
  RealtimeSessionOperations,
  "getAudioPlayedMs" | "getAudioCeilChars" | "getPlaybackRms"
>;

const newTurnId = () => `preview-call-live-${Date.now()}`;

function createRealtimePreview(scenario: RealtimePreviewScenario | undefined, turn: PreviewTimers) {
  const store = createStore<RealtimeSessionState>(() => ({
    ...REALTIME_BASE_STATE,
    idleCountdownSeconds: scenario?.idleCountdownFrom || undefined,
    ...scenario?.session,
  }));
  const apply = (patch: Partial<RealtimeSessionState>) => store.setState(patch);

  function commit() {
    const { currentUserText, transcript, currentAiText: aiText, liveTurnId, ...call } = store.getState();
    // A turn cut short while speaking has only a transcript, so that takes the place of the user's
    // text.
    const userText = currentUserText || transcript;
    if (!userText && !aiText) return apply(WAITING);
    const { rounds, currentSessionId: sessionId } = call;
    // The round keeps the id that the turn had while live; a scenario may have set texts without
    // one.
    const turnId = liveTurnId || newTurnId();
    // Turns count from 1 here: after four rounds the new one gets 5.
    apply({
      ...WAITING,
      rounds: [...rounds, { turnId, sessionId, userText, aiText, turn: rounds.length + 1 }],
    });
  }

  const operations: Operations = {
    async startCall() {},
    async endCall() {
      turn.cancelAll();
      apply({
        inCall: false,
        isRecording: false,
        isTtsPlaying: false,
        isUserStreaming: false,
        pttPressed: false,
      });
    },
    setInterruptMode: (interruptMode) => apply({ interruptMode }),
    pttPressStart() {
      // A press during an answer drops its remaining steps, and the patch below clears its texts
      // without filing a round.
      turn.cancelAll();
      apply({
        ...WAITING,
        pttPressed: true,
        isUserStreaming: true,
        pendingUserTranscript: "",
        showLiveTurn: true,
        liveTurnId: newTurnId(),
        stage: "LISTENING",
      });
      const words = PREVIEW_CALL_LIVE_USER_TEXT.split(" ");
      // Each step sets the whole text so far: the first word comes after 320 ms, the first three
      // stand after 960 ms.
      for (let count = 1; count <= words.length; count += 1) {
        turn.schedule(count * WORD_MS, () => apply({ transcript: words.slice(0, count).join(" ") }));
      }
    },
    // Letting go early keeps the words heard so far. Before the first one, within 320 ms, the full
    // text is used, so a short tap gets an answer too.
    pttPressEnd() {
      turn.cancelAll();
      apply({
        pttPressed: false,
        isUserStreaming: false,
        currentUserText: store.getState().transcript || PREVIEW_CALL_LIVE_USER_TEXT,
        transcript: "",
        stage: "PROCESSING",
      });
      turn.schedule(REPLY_MS, () =>
        apply({ currentAiText: PREVIEW_CALL_LIVE_AI_TEXT, isTtsPlaying: true, stage: "SPEAKING" }),
      );
      // Counted from the release like the step above, so the round is filed when the answer has
      // had its full reading time.
      turn.schedule(REPLY_MS + speechMs(PREVIEW_CALL_LIVE_AI_TEXT), commit);
    },
    dismissError: () => apply({ error: "", errorKind: undefined }),
    async loadHistory() {},
    async playRoundAudio() {},
    setPlanBoardOpen: (planBoardOpen) => apply({ planBoardOpen }),
    sendBoardAnswer: answerPreviewBoard,
  };
  return { store, apply, operations };
}

/** A call as `useRealtimeSession` gives it, without a server, a microphone or a sound. */
export function useRealtimeSessionPreview(
  _token: string | null,
  _personaKey: string,
  { previewScenarioId }: { previewScenarioId: string },
): RealtimeSessionHandle {
  const found = findVoicePreviewScenario(previewScenarioId);
  const scenario = found?.target === "realtime" ? found : undefined;
  const turn = usePreviewTimers();
  // Built on the first render only, so `store` and `apply` stay the same and do not restart the
  // effects below.
  const [{ store, apply, operations }] = useState(() => createRealtimePreview(scenario, turn));
  const state = useStore(store);
  // The plan comes from the shared store, where the seed and the timeline put it, and is laid over
  // the state in the result.
  const planBoard = useLearningPlanStore(({ data }) => data);
  useScenarioTimeline(scenario?.timeline, apply);
  useSimulatedMicSignal(state.inCall && (state.isUserStreaming || state.pttPressed));
  const voice = usePreviewPlaybackClock(state.isTtsPlaying, state.currentAiText);

  const countdownFrom = scenario?.idleCountdownFrom;
  useEffect(() => {
    if (!countdownFrom) return;
    const timer = setInterval(() => {
      // Counts down once a second and starts over after 1: from 3 it shows 3, 2, 1, 3.
      const { idleCountdownSeconds: left = countdownFrom } = store.getState();
      apply({ idleCountdownSeconds: left <= 1 ? countdownFrom : left - 1 });
    }, 1000);
    return () => clearInterval(timer);
  }, [countdownFrom, store, apply]);

  return { ...state, planBoard, ...operations, ...voice };
}
