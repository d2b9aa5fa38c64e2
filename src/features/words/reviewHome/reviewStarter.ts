/*
 * Brings the learner from a chosen wordbook to an open session, with new words released first
 * where there is nothing to repeat. Both start methods go through alone, which lets one run at a
 * time and turns a failure into a StartFailure with the stage it had reached. A run that does not
 * fail ends in open or in onNothing. Cards asked for in advance are shared through the preload,
 * which is emptied after each run.
 */
import { createStore } from "zustand/vanilla";
import type { ReleaseNewWordsResult, ReviewContentTask } from "@/features/words/lexiconTypes";
import type { Clock } from "@/platform/clock";
import type { ReviewSessionParams } from "@/routes";
import type { ReviewHomeOption } from "./homeOptions";
import { createReviewPreload, type ReviewContentService } from "./reviewPreload";
import { wordsToday } from "./startLadder";

export interface ReviewStarterHost extends ReviewContentService {
  releaseWords(lexiconId: number, count: number): Promise<ReleaseNewWordsResult>;
  nameOf(option: ReviewHomeOption): string;
  open(params: ReviewSessionParams): void;
  /** There is nothing to learn after all. */
  onNothing(): void;
  /** The review has begun with new words: what the home shows is out of date. */
  onReleased(): void;
}

type Stage = "request_failed" | "generation_failed" | "release_failed";

export class StartFailure extends Error {
  constructor(
    readonly stage: Stage,
    cause: unknown,
  ) {
    super(stage, { cause });
  }
}

/** Starts reviews, one at a time, whatever wordbook they are for. */
export function createReviewStarter(host: ReviewStarterHost, clock: Clock) {
  const { preloadReviewContent, resetReviewPreload, finalStatus, stop } = createReviewPreload(host, clock);
  const isStarting = createStore(() => false);
  // Shared by all runs, which works because alone admits one at a time. Each step sets it before
  // it can fail, so that the catch in alone names the right stage.
  let stage: Stage;

  async function alone(work: () => Promise<void>) {
    // A second press is dropped without an error and is not queued. There is no wait between this
    // check and the flag, so two presses cannot both pass.
    if (isStarting.getState()) return;
    isStarting.setState(true, true);
    stage = "request_failed";
    try {
      await work();
    } catch (cause) {
      throw new StartFailure(stage, cause);
    } finally {
      // The next press asks the server anew.
      resetReviewPreload();
      isStarting.setState(false, true);
    }
  }

  async function review(option: ReviewHomeOption) {
    // Takes over a preload of the same wordbook, or starts one now.
    const task = await preloadReviewContent(option.lexicon_id);
    // Undefined while the cards are still being written; the session then opens without a
    // preloaded status.
    const content = finalStatus();
    if (content?.status === "failed") {
      stage = "generation_failed";
      throw new Error(content.message);
    }
    if (task.total_words && task.total_words > 0) {
      const preloadedStatus = content?.status === "completed" ? content : undefined;
      host.open({ ...sessionOf(option, task, host.nameOf(option)), preloadedStatus });
    } else if (option.unreleased_count > 0 || option.new_words_goal > option.new_words_completed) {
      await release(option);
    } else {
      host.onNothing();
    }
  }

  async function release(option: ReviewHomeOption) {
    // Covers the request for cards below too, so a failure there is also reported as
    // release_failed.
    stage = "release_failed";
    const { new_words_goal, new_words_completed, daily_new_word_limit } = option;
    const missing = Math.max(0, new_words_goal - new_words_completed);
    // What is missing to the goal, else a day's worth: a goal of 8 with 5 completed asks for 3,
    // with 8 completed for the daily limit.
    const released = await host.releaseWords(option.lexicon_id, missing || Math.max(0, daily_new_word_limit));
    if (released.releasedCount === 0) return host.onNothing();
    // Asks the host directly. The preload could hand back the task from before the release, which
    // has no words when review leads here.
    const task = await host.startContent(option.lexicon_id);
    if (!task.total_words) return host.onNothing();
    // The figures in option are from before the release, so those of the answer must come after
    // the spread to replace them.
    host.open({
      ...sessionOf(option, task, host.nameOf(option)),
      unreleasedCount: released.unreleasedCount,
      remainingCap: Math.max(0, released.remainingCap),
    });
    host.onReleased();
  }

  return {
    isStarting,
    preloadReviewContent,
    resetReviewPreload,
    stop,
    /** Reviews what is due; where nothing is, new words come first. */
    async startReviewForOption(option: ReviewHomeOption): Promise<void> {
      const { isPending, isWaitingWithWordsDue, isWaitingWithNothingDue } = wordsToday(option);
      // Waiting with words still due starts nothing here: startStep gives "release" for that
      // state, which is the work of releaseAndStartReview.
      if (isPending || isWaitingWithWordsDue) return;
      await alone(() => (isWaitingWithNothingDue ? release(option) : review(option)));
    },
    /** Brings new words and reviews them. */
    async releaseAndStartReview(option: ReviewHomeOption): Promise<void> {
      if (!option.isPending) await alone(() => release(option));
    },
  };
}

const sessionOf = (option: ReviewHomeOption, task: ReviewContentTask, name: string): ReviewSessionParams => ({
  taskId: task.task_id,
  sessionId: task.session_id,
  totalWords: task.total_words,
  batchSize: task.review_batch_size,
  triggerAt: task.review_batch_trigger_at,
  lexiconId: option.lexicon_id,
  lexiconCode: option.code,
  lexiconName: name,
  lexiconColor: option.color,
  isPlatformLexicon: option.isPlatformLexicon,
  unreleasedCount: option.unreleased_count,
  remainingCap: option.remaining_cap,
  dayCompletedBase: wordsToday(option).completed,
});
