import { createStore } from "zustand/vanilla";
import { type Clock, createTimer } from "@/platform/clock";
import { AsyncGeneration } from "@/services/asyncGeneration";
import type { WordSnapProgressSubmission } from "./api";
import type { WordSnapItem, WordSnapPackDetail } from "./packs";
import {
  answerForResult,
  commitWordSnapResult,
  sampleRound,
  startWordSnapSession,
  summarizeWordSnapSession,
  WORDSNAP_FEEDBACK_WATCHDOG_MS,
  WORDSNAP_INTRO,
  type WordSnapSession,
  type WordSnapTurnResult,
} from "./round";
import type { createWordSnapSounds } from "./sounds";

const DEFAULT_ROUND_SIZE = 10;

export interface WordSnapGameServices {
  clock: Clock;
  sounds: Pick<ReturnType<typeof createWordSnapSounds>, "playFeedback" | "speakAnswer" | "stop">;
  newAttemptId(): string;
  /** Fails when it could not be saved. */
  sendProgress(slug: string, submission: WordSnapProgressSubmission): Promise<void>;
}

export interface WordSnapGame {
  session: WordSnapSession;
  /** the words of the round */
  items: WordSnapItem[];
  attemptId: string;
  /** The learner sees how this answer was. */
  shownResult?: WordSnapTurnResult;
  isFeedbackPaused: boolean;
  /** Nothing can be asked. */
  fatalError?: { message: string; code?: string };
  /** The server does not know of the finished round. */
  isUnsaved: boolean;
}

type Pack = Pick<WordSnapPackDetail, "slug" | "versionId" | "difficulty" | "items" | "roundSize">;

/** Rounds of one pack: the order of questions, feedback and results. Whoever asks the questions hands in the results. */
export function createWordSnapGame(services: WordSnapGameServices, pack: Pack) {
  const { clock, sounds } = services;
  const draw = () => sampleRound(pack.items, pack.roundSize || DEFAULT_ROUND_SIZE);
  const store = createStore<WordSnapGame>(() => ({
    session: WORDSNAP_INTRO,
    items: draw(),
    attemptId: "",
    isFeedbackPaused: false,
    isUnsaved: false,
  }));
  const { getState, setState: show } = store;
  /** moves on with each step, so that no step comes twice */
  const steps = new AsyncGeneration();
  const watchdog = createTimer(clock);

  function silence() {
    steps.invalidate();
    watchdog.stop();
    sounds.stop();
  }

  function giveFeedback(result: WordSnapTurnResult) {
    steps.invalidate();
    const step = steps.capture();
    const goOn = () => {
      if (steps.isCurrent(step)) commit(result);
    };
    show({ shownResult: result, isFeedbackPaused: false });
    watchdog.start(WORDSNAP_FEEDBACK_WATCHDOG_MS, goOn);
    const tellAnswer = async () => {
      await sounds.playFeedback(result.verdict);
      const item = getState().items.find(({ id }) => id === result.itemId);
      const answer = item && answerForResult(item, result);
      if (!steps.isCurrent(step) || !answer) return;
      sounds.speakAnswer(answer.text, answer.speechLocale, goOn);
    };
    tellAnswer().catch(goOn);
  }

  function commit(result: WordSnapTurnResult) {
    silence();
    const { session, items } = getState();
    const ids = items.map(({ id }) => id);
    const next = commitWordSnapResult(session, result, ids, clock.now());
    show({ session: next, shownResult: undefined, isFeedbackPaused: false });
    if (next.phase === "result" && next !== session) save(next);
  }

  function save(session: WordSnapSession) {
    const { attemptId, items } = getState();
    const { correct, durationMs } = summarizeWordSnapSession(session);
    const submission = {
      difficulty: pack.difficulty || "medium",
      attemptId,
      versionId: pack.versionId,
      correct,
      total: items.length,
      durationMs: Math.max(1, durationMs),
    };
    services.sendProgress(pack.slug, submission).catch(() => {
      if (getState().attemptId === attemptId) show({ isUnsaved: true });
    });
  }

  return {
    getState,
    subscribe: store.subscribe,
    /** A new round, with words drawn anew. */
    start() {
      silence();
      show({
        session: startWordSnapSession(clock.now()),
        items: draw(),
        attemptId: services.newAttemptId(),
        shownResult: undefined,
        isFeedbackPaused: false,
        fatalError: undefined,
        isUnsaved: false,
      });
    },
    giveFeedback,
    pauseFeedback() {
      silence();
      show({ isFeedbackPaused: true });
    },
    /** From the beginning. */
    resumeFeedback() {
      const { shownResult } = getState();
      if (shownResult) giveFeedback(shownResult);
    },
    fail(message: string, code?: string) {
      show({ fatalError: { message, code } });
    },
    dismissError() {
      show({ fatalError: undefined });
    },
    close: silence,
  };
}
