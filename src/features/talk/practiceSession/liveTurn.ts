import type { Round } from "@/features/talk/conversation/round";
import { createTimer } from "@/platform/clock";
import type { TurnRound } from "@/voice/rounds";
import { genRealtimeID } from "@/voice/rounds";
import type { VoiceClient } from "@/voice/session/types";
import { upsertPracticeRound } from "./practiceRounds";
import type { PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";

/** How long a reply waits to be heard before it is shown all the same. */
const SILENT_REPLY_MS = 6000;

interface SentMessage {
  turnId: string;
  userText: string;
  createdAt: string;
}

export type LiveTurn = ReturnType<typeof createLiveTurn>;

/** The exchange under way, from the press of a button until its round is in the list. */
export function createLiveTurn(
  { clock, log, countLearning }: Pick<PracticeServices, "clock" | "log" | "countLearning">,
  session: Pick<VoiceClient, "getState" | "takeTurnAudio">,
  store: PracticeStore,
) {
  const { show, changeRounds } = store;
  const silence = createTimer(clock);
  const countedSessionIds = new Set<string>();
  /** turns that the learner did not wait for, and whose rounds are still to come */
  const supersededTurnIds = new Set<string>();
  /** what was sent last, until its round comes */
  let sent: SentMessage | undefined;
  /** whose the live slot is: a press or a turn */
  let owner = "";
  let liveUserText = "";
  let isReplaying = false;
  let heardTurnId = "";
  let isTooSilent = false;
  let roundsApplied = 0;

  const replySoFar = () => {
    const { revealText, state } = session.getState();
    return revealText || state.aiText;
  };

  /** Text waits for the voice, unless the voice does not come. */
  function follow() {
    const { state, transcript, sinkPlaying } = session.getState();
    const { showLiveTurn, isPracticeActive, isPracticeConnecting, isRecording } = store.getState();
    const reply = showLiveTurn ? replySoFar() : "";
    if (!replySoFar()) heardTurnId = "";
    else if (reply && sinkPlaying && state.turnId) heardTurnId = state.turnId;
    const isHeard = heardTurnId !== "" && heardTurnId === state.turnId;
    if (!reply || isHeard) {
      silence.stop();
      isTooSilent = false;
    } else if (!isTooSilent && !silence.isPending()) {
      silence.start(SILENT_REPLY_MS, () => {
        isTooSilent = true;
        follow();
      });
    }
    const isListening = isPracticeActive || isPracticeConnecting || isRecording;
    const heardOfLearner = isListening ? liveUserText : liveUserText || transcript || state.userText;
    show({
      liveTurnId: state.turnId,
      currentAiText: isHeard || isTooSilent ? reply : "",
      currentUserText: showLiveTurn ? heardOfLearner : "",
      isTtsPlaying: isReplaying || state.phase === "speaking",
    });
  }

  function resetLiveTurn() {
    liveUserText = "";
    owner = "";
    show({
      isVoiceTurnProcessing: false,
      showLiveTurn: false,
      isAwaitingAiResponse: false,
      textSending: false,
      stage: "",
    });
    follow();
  }

  const endPress = () => show({ isPracticeActive: false, isPracticeConnecting: false });

  return {
    follow,
    resetLiveTurn,
    /** The turn is over, and so is a press. */
    close() {
      resetLiveTurn();
      endPress();
    },
    endPress,
    /** Gives the live slot to a press or a turn. */
    open(id: string) {
      owner = id;
      show({ showLiveTurn: true });
    },
    isOwner: (id: string) => id === owner,
    /** how many rounds have come so far */
    roundsApplied: () => roundsApplied,
    say(text: string) {
      liveUserText = text;
      follow();
    },
    /** Notes a message until its round comes. */
    send(turnId: string, userText: string) {
      sent = { turnId, userText, createdAt: new Date(clock.now()).toISOString() };
    },
    forget() {
      sent = undefined;
      supersededTurnIds.clear();
    },
    /** A message that got no answer leaves no trace. False when there is one. */
    takeBack(turnId: string): boolean {
      if (sent?.turnId === turnId) sent = undefined;
      supersededTurnIds.delete(turnId);
      changeRounds((rounds) => rounds.filter((round) => round.id || round.aiText || round.turnId !== turnId));
      return !store.getState().rounds.some((round) => round.turnId === turnId);
    },
    setReplaying(playing: boolean) {
      isReplaying = playing;
      follow();
    },
    /** The learner does not wait for the reply: what was sent moves into the list, with as much as there is of it. */
    preservePendingUserRound(reason: "new_ptt" | "interrupt") {
      if (!sent?.userText.trim()) return;
      const { turnId, userText, createdAt } = sent;
      sent = undefined;
      supersededTurnIds.add(turnId);
      const round: Round = {
        localId: `pending-practice-${turnId}`,
        sessionId: store.getState().currentSessionId || undefined,
        turnId,
        streamId: session.getState().state.streamId || undefined,
        userText,
        aiText: replySoFar(),
        turn: 0,
        createdAt,
      };
      changeRounds((rounds) => upsertPracticeRound(rounds, round));
      log("practice_preserve_pending_user_round", { reason, turnId, userLen: userText.length });
    },
    /** A round that is not final may still be heard. */
    applyTerminalRound(round: TurnRound, isFinal: boolean, counts: boolean) {
      const [turnId, sessionId] = [round.turnId.trim(), round.sessionId.trim()];
      if (round.id && counts && !countedSessionIds.has(sessionId)) {
        countedSessionIds.add(sessionId);
        countLearning();
      }
      const frames = isFinal ? session.takeTurnAudio() : [];
      const listed: Round = {
        id: round.id,
        sessionId: sessionId || undefined,
        turnId: turnId || undefined,
        streamId: round.streamId.trim() || undefined,
        userText: round.userText,
        aiText: round.aiText,
        turn: round.turn,
        createdAt: round.createdAt || undefined,
        audioFrames: frames.length > 0 ? frames : undefined,
      };
      roundsApplied += 1;
      if (sessionId) show({ currentSessionId: sessionId });
      changeRounds((rounds) => upsertPracticeRound(rounds, listed));
      if (!isFinal) return;

      const activeTurnId = sent?.turnId || session.getState().state.turnId;
      const wasSuperseded = supersededTurnIds.delete(turnId);
      if (sent?.turnId === turnId) sent = undefined;
      const { isPracticeActive, isRecording } = store.getState();
      const newerCaptureActive = isPracticeActive || isRecording;
      const isOther = turnId !== "" && activeTurnId !== "" && turnId !== activeTurnId;
      if (wasSuperseded || newerCaptureActive || isOther) {
        const facts = { terminalTurnId: turnId, activeSubmittedTurnId: activeTurnId };
        log("practice_terminal_round_preserved_newer_live", { ...facts, wasSuperseded, newerCaptureActive });
        return;
      }
      resetLiveTurn();
      endPress();
    },
    /** Stands in place of a reply, and is kept nowhere. */
    appendSystemTip(code: string, userText: string) {
      const { rounds } = store.getState();
      const tip = {
        localId: `system-tip-${genRealtimeID()}`,
        userText,
        aiText: "",
        turn: rounds.length,
        systemTip: code,
        createdAt: new Date(clock.now()).toISOString(),
      };
      const { localId, createdAt } = tip;
      log("practice_append_system_tip", { code, userLen: userText.length, createdAt, localId });
      const tips = rounds.filter((round) => round.systemTip && round.localId).length;
      log("practice_tip_rounds_after_append", {
        code,
        localId,
        prevLen: rounds.length,
        nextLen: rounds.length + 1,
        tipIndex: rounds.length,
        prevLocalTipCount: tips,
        nextLocalTipCount: tips + 1,
      });
      show({ rounds: [...rounds, tip] });
      // The tip says what the learner said: the message must not come into the list a second time.
      sent = undefined;
      resetLiveTurn();
      endPress();
    },
  };
}
