/*
 * Turns what the voice session reports into what the call store shows. Most changes run through
 * follow, which reads the session's state, compares it with the words last taken in, and publishes
 * live texts, stage and playback in one go. The callbacks handle what comes as an event: finished
 * rounds, tips, nudges, plan cards and tool steps. Both sides share a few closure variables, so a
 * tip or an ended turn can hide the live exchange and have follow publish again.
 */
import { isPlanCardPayload } from "@/features/talk/conversation/livePlanCard";
import { createTimer } from "@/platform/clock";
import type { RecentIntent } from "@/routes";
import { toolActionKeyFor } from "@/voice/protocol";
import { genRealtimeID, type TurnRound } from "@/voice/rounds";
import type { VoiceClient, VoiceSessionOptions } from "@/voice/session/types";
import { resolveRealtimeIdleActivity } from "@/voice/session/visualState";
import { AssistantTextGate } from "@/voice/turns/gates";
import type { TurnPhase } from "@/voice/turns/turnTypes";
import type { CallStage } from "./callHandle";
import { mergeCallRound } from "./callRounds";
import type { CallOptions, CallServices } from "./callServices";
import type { CallStore } from "./callStore";

/**
 * Thinking and streaming look the same from outside: until the voice speaks, the tutor is still
 * processing.
 */
const STAGES: Record<TurnPhase, CallStage> = {
  idle: "WAITING_SPEAK",
  listening: "LISTENING",
  thinking: "PROCESSING",
  streaming: "PROCESSING",
  speaking: "SPEAKING",
};

interface ConversationOwner {
  options(): CallOptions;
  /** the one of the call, 0 when it is not known */
  learningSpaceId(): number;
  /** The learner says something. */
  onActivity(): void;
  /** An exchange is complete, or as good as. */
  onRound(round: TurnRound): void;
}

type ConversationCallbacks = Pick<
  VoiceSessionOptions,
  | "onUserFinal"
  | "onCommitRound"
  | "onFinalizeRound"
  | "onSystemTip"
  | "onNudge"
  | "onPlan"
  | "onToolStatus"
  | "onBoardUpdated"
>;

/** What both have said, what they are saying, and what the tutor does besides. */
export function createCallConversation(
  { clock, log, plan, board }: Pick<CallServices, "clock" | "log" | "plan" | "board">,
  session: Pick<VoiceClient, "getState">,
  { getState, show, clearError }: CallStore,
  owner: ConversationOwner,
) {
  const textGate = new AssistantTextGate();
  const textWait = createTimer(clock);
  // Taken once, so the persona that onPlan checks against stays that of the start; onNudge asks
  // the owner for its options afresh.
  const opening = owner.options();
  /** what the call is about, until the learner turns to the plan */
  let subject: { scene?: string; recentIntent?: RecentIntent } = opening;
  // Goes into the log lines alone; nothing on display depends on it.
  let toolLoopActive = false;
  let isReplaying = false;
  let lastPhase: TurnPhase | undefined;
  /** what was last taken in of the exchange, to tell a new word from an old one */
  let last = { transcript: "", pending: "", userText: "", aiText: "" };

  /** The tutor's words wait for the voice, though not for long. */
  function isTextVisible(aiText: string): boolean {
    const { turnId, phase, ttsActive } = session.getState().state;
    const active = phase !== "idle" && phase !== "listening";
    const input = { turnId, text: aiText, active, audioReceived: ttsActive };
    const { visible, waitMs } = textGate.update(input, clock.now());
    // Null means there is nothing to wait for. Otherwise follow runs again after waitMs, so
    // held-back text can appear even if the session reports nothing new by then.
    if (waitMs === null) textWait.stop();
    else textWait.start(waitMs, follow);
    return visible;
  }

  function logPhase(phase: TurnPhase, hasTranscript: boolean, hasAiText: boolean) {
    // follow runs far more often than the phase changes, so repeats are dropped here.
    if (phase === lastPhase) return;
    const { isUserStreaming: userStreaming, callConnected, liveTurnId: turnId } = getState();
    const from = lastPhase ?? "(init)";
    const facts = { userStreaming, rpcLoopActive: toolLoopActive, callConnected, hasTranscript, hasAiText };
    log("rt_phase", { from, to: phase, ...facts, turnId });
    lastPhase = phase;
  }

  function follow() {
    const voice = session.getState();
    const { phase, turnId, userText } = voice.state;
    // An empty live transcript falls back to the one in the turn's state; the tutor's text below
    // does likewise.
    const transcript = voice.transcript || voice.state.transcript;
    const aiText = voice.revealText || voice.state.aiText;
    const pending = voice.pendingTranscript;
    const before = last;
    last = { transcript, pending, userText, aiText };

    const isNew =
      transcript !== before.transcript || userText !== before.userText || aiText !== before.aiText;
    const { inCall } = getState();
    // Once on, this stays on until clearLiveTurn. After that, leftover words do not bring the
    // exchange back: if "Hi" is still in the session, it equals the last transcript and stays
    // hidden, while "Hi there" differs and opens the live turn again.
    const showLiveTurn = getState().showLiveTurn || (isNew && Boolean(transcript || userText || aiText));
    const isVisible = isTextVisible(aiText);
    show({
      showLiveTurn,
      liveTurnId: turnId,
      transcript: showLiveTurn ? transcript : "",
      currentUserText: showLiveTurn ? userText : "",
      currentAiText: showLiveTurn && isVisible ? aiText : "",
      pendingUserTranscript: pending,
      isWsOpen: voice.connected,
      isTtsPlaying: isReplaying || (inCall && phase === "speaking"),
      stage: inCall ? STAGES[phase] : "",
    });
    logPhase(phase, transcript !== "", aiText !== "");
    if (transcript && !before.transcript) log("rt_transcript_on", { len: transcript.length, turnId });
    if (aiText && !before.aiText) {
      log("rt_ai_text_on", { revealLen: voice.revealText.length, aiLen: voice.state.aiText.length, turnId });
    }

    // The tutor's text is left out on purpose of this test, since it says nothing about whether
    // the learner is speaking.
    const hasSpoken =
      transcript !== before.transcript || pending !== before.pending || userText !== before.userText;
    // Outside "auto" mode, words neither mark the learner as speaking nor count as activity for
    // the owner.
    if (!hasSpoken || getState().interruptMode !== "auto") return;
    const activity = resolveRealtimeIdleActivity(transcript, pending, userText);
    show({ isUserStreaming: activity.userStreaming });
    if (activity.shouldResetIdleTimer) owner.onActivity();
  }

  function clearLiveTurn() {
    toolLoopActive = false;
    // Has to come before follow, which reads showLiveTurn back from the store and blanks the live
    // texts when it is false.
    show({ showLiveTurn: false, isUserStreaming: false, toolActionKey: undefined });
    follow();
  }

  // Serves commit and finalize alike, so the owner may hear of one exchange twice. A report
  // without a session id gets the current one, and the id used then becomes the store's current
  // id.
  function keepRound(report: TurnRound) {
    const { rounds, currentSessionId } = getState();
    const sessionId = report.sessionId || currentSessionId;
    owner.onRound(report);
    // A complete exchange shows that what went wrong before is overcome. One that broke off has no id, and one that
    // is known already may end only now because of what went wrong.
    if (report.id && !rounds.some(({ id }) => id === report.id)) clearError();
    show({ currentSessionId: sessionId, rounds: mergeCallRound(rounds, { ...report, sessionId }) });
  }

  const callbacks: ConversationCallbacks = {
    onUserFinal(text, turnId, streamId) {
      log("rt_user_final", { len: text.length, turnId, streamId });
      show({ isUserStreaming: false });
    },
    onCommitRound: keepRound,
    onFinalizeRound: keepRound,
    // A tip is kept as a round without id or turnId, so the local id is what names it. With two
    // rounds already there it gets turn 2. The live turn is cleared afterwards, as the learner's
    // words now stand in that round.
    onSystemTip(systemTip, userText) {
      const { rounds, currentSessionId: sessionId } = getState();
      const localId = `system-tip-${genRealtimeID()}`;
      const createdAt = new Date(clock.now()).toISOString();
      const tip = { localId, userText, aiText: "", turn: rounds.length, systemTip, sessionId, createdAt };
      show({ rounds: [...rounds, tip] });
      clearLiveTurn();
    },
    onNudge: (nudge, roundCount) => owner.options().onServerNudge?.({ roundCount, nudge }),
    onPlan(isUpdated, card) {
      // Cards of another learning space or persona are dropped before they can touch the subject
      // or the plan.
      if (!isPlanCardPayload(card) || card.learningSpaceId !== owner.learningSpaceId()) return;
      if (card.personaKey !== opening.personaKey) return;
      const change = card.change?.kind;
      // From here on scene and recentIntent give undefined.
      if (isUpdated && change === "enter") subject = {};
      log(isUpdated ? "rt_plan_updated" : "rt_plan_created", { change });
      plan.applyLiveCard(card, { autoOpen: false });
    },
    onBoardUpdated: board.applyBoardUpdate,
    // The end of a tool takes away its label but leaves the loop active, since further tools may
    // follow; the end of the loop clears both, even if a tool's end was never reported.
    onToolStatus(phase, toolProviderKey, toolName) {
      log("rt_tool_status", { phase, toolProviderKey, toolName, toolLoopActive });
      if (phase === "loop_start") toolLoopActive = true;
      if (phase === "loop_end") toolLoopActive = false;
      if (phase === "tool_start") {
        show({ toolActionKey: toolActionKeyFor(toolProviderKey, toolName) ?? undefined });
      } else if (phase === "tool_end" || phase === "loop_end") show({ toolActionKey: undefined });
    },
  };

  return {
    callbacks,
    follow,
    clearLiveTurn,
    // Functions rather than values, because the subject can be replaced during the call.
    scene: () => subject.scene,
    recentIntent: () => subject.recentIntent,
    // Publishes at once, as the session reports nothing about a replay. It counts as playing even
    // outside a call, unlike the tutor's live voice.
    setReplaying(playing: boolean) {
      isReplaying = playing;
      follow();
    },
    stopWaiting: textWait.stop,
  };
}
