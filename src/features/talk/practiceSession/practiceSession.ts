import { isPlanCardPayload } from "@/features/talk/conversation/livePlanCard";
import { createRoundPlayback } from "@/features/talk/conversation/roundPlayback";
import { asError } from "@/features/talk/conversation/voiceErrors";
import { sleep } from "@/platform/clock";
import { AsyncGeneration, isStaleAsyncOperation, StaleAsyncOperationError } from "@/services/asyncGeneration";
import { MODE } from "@/voice/protocol";
import type { VoiceSessionOptions } from "@/voice/session/types";
import { createBoardTurn } from "./boardTurn";
import { createLiveTurn } from "./liveTurn";
import type { PracticeSessionOperations } from "./practiceHandle";
import { createPracticeHistory } from "./practiceHistory";
import type { PracticeOptions, PracticeServices } from "./practiceServices";
import { createPracticeStart } from "./practiceStart";
import { createPracticeStore } from "./practiceStore";
import { resumePracticeSession } from "./resumePracticeSession";
import { createTextTurn } from "./textTurn";
import { createTurnDelivery } from "./turnDelivery";
import { createVoiceAccess } from "./voiceAccess";
import { createVoiceTurn } from "./voiceTurn";

const GREETING_LOADS = 3;
const GREETING_WAIT_MS = 400;

/** A chat with a tutor, turn by turn, for as long as its screen is there. */
export function createPracticeSession(services: PracticeServices, initialOptions: PracticeOptions) {
  const { clock, log, board, plan } = services;
  const store = createPracticeStore(services);
  const { getState, show, showVoiceError } = store;
  /** moves on with each departure and each new start */
  const resumeGeneration = new AsyncGeneration();
  const bootstraps = new AsyncGeneration();
  let options = initialOptions;
  let isOpen = false;
  /** the tutor with whom there has been a session, or will be in a moment */
  let bootstrappedPersonaKey = "";
  let meeting: Promise<"new" | "away"> | undefined;
  let resumeError = "";
  let lastContext = services.captureErrorContext();

  const captureContext = () => {
    lastContext = services.captureErrorContext();
    return lastContext;
  };

  const sessionOptions = (): VoiceSessionOptions => ({
    mode: MODE.Message,
    audioProfile: "playback",
    personaKey: options.personaKey,
    sseBaseUrl: services.sseBaseUrl,
    sseHeaders: () => access.headers(),
    scene: () => start.scene(),
    recentIntent: () => start.recentIntent(),
    onCommitRound: (round) => live.applyTerminalRound(round, false, !start.isOpeningTurn(round.turnId)),
    onFinalizeRound: (round) => live.applyTerminalRound(round, true, !start.isOpeningTurn(round.turnId)),
    onSystemTip: (code, userText) => live.appendSystemTip(code, userText),
    onNudge: (nudge, roundCount) => options.onServerNudge?.({ roundCount, nudge }),
    onBoardUpdated: board.applyBoardUpdate,
    onFirstText() {
      voice.mark("t_first_text");
      start.dropOpening();
      // Whatever went wrong before, the tutor answers.
      dismissError();
    },
    onFirstAudio: () => voice.mark("t_first_audio"),
    onProgress: () => delivery.noteProgress(),
    onError(error) {
      log("practice_on_error", { code: error.code, message: error.message });
      delivery.noteRefusal();
      live.close();
      showVoiceError(error);
    },
    onConversationEnded() {
      live.close();
      board.clear();
    },
    onPlan(isUpdated, card) {
      const { personaKey } = options;
      if (!isPlanCardPayload(card) || card.personaKey !== personaKey) return;
      if (card.learningSpaceId !== access.learningSpaceId()) return;
      if (isUpdated && card.change?.kind === "enter") start.forget();
      plan.applyLiveCard(card, { autoOpen: false });
    },
    onPlaybackError(reason) {
      // Who talks does not miss the reply.
      if (getState().isPracticeActive) return;
      showVoiceError(new Error("AUDIO_PLAYBACK_FAILED"), {
        captured: lastContext,
        errorCode: "VOICE_PRACTICE_PLAYBACK_FAILED",
        operation: "practice_playback",
        error: new Error(`practice playback failed: ${reason}`),
        expected: reason === "lease_invalidated",
        context: { turnId: voice.clientTurnId(), reason },
      });
    },
  });

  const access = createVoiceAccess(services, () => options, forgetConversation);
  const start = createPracticeStart(
    () => options,
    store,
    (opening, onSending) => sendTyped({ opening, onSending }),
  );
  const session = services.openConversation(sessionOptions());
  const live = createLiveTurn(services, session, store);
  const history = createPracticeHistory(services, () => options, store);
  const playback = createRoundPlayback(services, store, live.setReplaying);
  const delivery = createTurnDelivery(services, { session, store, live, resumeSession, resumeGeneration });
  const turns = { session, store, live, playback, delivery, captureContext };
  const voice = createVoiceTurn(services, { ...turns, access });
  const sendTyped = createTextTurn(services, turns);
  const answerBoard = createBoardTurn(turns);

  /** What belongs to one learner, learning space and tutor. */
  function forgetConversation() {
    plan.clear();
    board.clear();
    live.forget();
    voice.releaseRecognition();
  }

  let resuming = Promise.resolve();

  function resumeSession(): Promise<void> {
    const resumed = resume();
    resuming = resumed.catch(() => {});
    return resumed;
  }

  async function resume(): Promise<void> {
    if (!options.sessionToken || !options.personaKey.trim()) throw new StaleAsyncOperationError();
    const visit = resumeGeneration.capture();
    const assertCurrent = () => resumeGeneration.assertCurrent(visit);
    const captured = services.captureErrorContext();
    const { refreshVoiceHeaders: refreshHeaders } = access;
    const { connect, ensureSession } = session;
    try {
      await resumePracticeSession({ refreshHeaders, connect, ensureSession, assertCurrent });
    } catch (thrown) {
      assertCurrent();
      if (isStaleAsyncOperation(thrown)) throw thrown;
      const error = asError(thrown, "voice session unavailable");
      showVoiceError(error, {
        captured,
        errorCode: "VOICE_PRACTICE_SESSION_FAILED",
        operation: "practice_resume",
        context: { turnId: voice.clientTurnId() },
      });
      resumeError = getState().error;
      throw error;
    }
    if (resumeError && resumeError === getState().error) dismissError();
    resumeError = "";
    start.setSessionReady(true);
  }

  const dismissError = () => show({ error: "", errorKind: undefined });

  async function meetTutor(): Promise<"new" | "known" | "away"> {
    const { personaKey } = options;
    if (bootstrappedPersonaKey === personaKey) return meeting ?? "known";
    bootstrappedPersonaKey = personaKey;
    const own = resumeSession().then(
      () => "new" as const,
      () => {
        if (bootstrappedPersonaKey === personaKey) bootstrappedPersonaKey = "";
        return "away" as const;
      },
    );
    meeting = own;
    const outcome = await own;
    if (meeting === own) meeting = undefined;
    return outcome;
  }

  /**
   * A conversation may begin with a greeting, which a page that was asked for at the same time does not have yet. The
   * voice to the very first one comes a moment later.
   */
  async function bootstrap() {
    bootstraps.invalidate();
    const own = bootstraps.capture();
    if (!options.sessionToken || !options.personaKey.trim()) return;
    show({ bootstrapping: true });
    const hasRounds = (count: number) => count > 0 && !history.greetingOnly();
    const [tutor, count] = await Promise.all([meetTutor(), history.loadHistory()]);
    const isNothingToCome = tutor === "away" || start.recentIntent() !== undefined;
    let isComplete = isNothingToCome || (tutor === "known" && hasRounds(count));
    for (let load = 0; !isComplete && load < GREETING_LOADS && bootstraps.isCurrent(own); load += 1) {
      isComplete = hasRounds(await history.loadHistory());
      if (!isComplete) await sleep(clock, GREETING_WAIT_MS);
    }
    if (bootstraps.isCurrent(own)) show({ bootstrapping: false });
  }

  function load() {
    access.refreshVoiceHeaders().catch(() => {});
    void bootstrap();
    services.whenIdle(() => {
      if (isOpen) void history.loadSummaries();
    });
  }

  /** A reply that was under way is over, and stays in the list as far as it got. */
  function disconnect() {
    session.disconnect();
    session.interruptTurn();
  }

  /** Nothing goes on that the learner cannot see. What stands on the board stays for whoever only looks away. */
  async function pause(): Promise<void> {
    resumeGeneration.invalidate();
    start.setSessionReady(false);
    disconnect();
    live.forget();
    const ended = Promise.all([voice.drop(), playback.silence()]);
    voice.disconnectRecognition();
    live.close();
    await ended;
  }

  async function endSession(): Promise<void> {
    const ended = pause();
    board.clear();
    await ended;
  }

  function startAnew() {
    resumeGeneration.invalidate();
    start.begin();
    void voice.drop();
    live.close();
    disconnect();
    session.connect();
    resumeSession().catch(() => {});
  }

  const operations: PracticeSessionOperations = {
    getAudioPlayedMs: session.getAudioPlayedMs,
    getAudioCeilChars: session.getAudioCeilChars,
    getPlaybackRms: session.getPlaybackRms,
    sendBoardAnswer(questionId, selectedOptionIds) {
      operations.interruptResponse();
      return answerBoard(questionId, selectedOptionIds);
    },
    setTextDraft: (textDraft) => show({ textDraft }),
    startPractice: voice.startPractice,
    stopPractice: voice.stopPractice,
    interruptResponse({ preserveLiveSlot = false } = {}) {
      live.preservePendingUserRound("interrupt");
      session.interruptTurn();
      void playback.silence();
      if (getState().isPracticeActive) void voice.drop();
      live.endPress();
      if (preserveLiveSlot) show({ isAwaitingAiResponse: false, stage: "LISTENING" });
      else live.resetLiveTurn();
    },
    async sendText(text) {
      if (text === undefined) await sendTyped({});
      else await start.sendOpening(text);
    },
    async loadHistory(before) {
      // A conversation that is coming back may bring a greeting.
      if (!before) await resuming;
      return history.loadHistory(before);
    },
    playRoundAudio: playback.playRoundAudio,
    stopRoundAudio: playback.stopRoundAudio,
    getReplayAudioPlayedMs: playback.getReplayAudioPlayedMs,
    dismissError,
    resumeSession,
    endSession,
  };

  session.subscribe(live.follow);
  store.subscribe(() => {
    live.follow();
    start.considerOpening();
  });

  return {
    operations,
    pause,
    getState,
    subscribe: store.subscribe,
    setOptions(next: PracticeOptions) {
      const before = options;
      options = next;
      session.setOptions(sessionOptions());
      if (!isOpen) return;
      const isOther = next.personaKey !== before.personaKey || next.sessionToken !== before.sessionToken;
      if (isOther) {
        void endSession();
        history.forget();
        forgetConversation();
        dismissError();
      }
      access.followScope();
      if (start.isNewCommand()) startAnew();
      if (isOther) load();
      else if (next.ownerId !== before.ownerId) void bootstrap();
    },
    /** Returns the end. */
    open() {
      isOpen = true;
      const closePlayer = playback.mount();
      session.connect();
      void voice.warmUp();
      load();
      return () => {
        isOpen = false;
        bootstrappedPersonaKey = "";
        bootstraps.invalidate();
        void endSession();
        closePlayer();
      };
    },
  };
}
