import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import type { LexiconReviewOption } from "@/features/words/lexiconTypes";
import type { MessageKey } from "@/i18n/messages";

type Option = LexiconReviewOption & { isPlatformLexicon: boolean; isPending: boolean };

/** How a wordbook stands today; everything is nothing without one. */
export function wordsToday(option: Option | undefined) {
  const required = option?.total_required ?? option?.today_required_count ?? 0;
  const completed = option?.total_completed ?? option?.completed_count ?? 0;
  const unreleased = option?.unreleased_count ?? 0;
  const due = option?.today_due_count ?? 0;
  const isMine = option?.code === MY_WORDBOOK_CODE;
  /** Of their own words learners may do more than their goal. */
  const extra = isMine ? Math.max(0, due - completed) : 0;

  const isGoalReached = required > 0 && completed >= required;
  const hasMore = isMine && isGoalReached && extra > 0;
  const isFinished =
    Boolean(option?.isPlatformLexicon) && unreleased === 0 && required === 0 && completed > 0;
  const isWaiting = option?.task_status === "waiting_new_words";
  return {
    required,
    completed,
    unreleased,
    due,
    extra,
    isMine,
    isPending: option?.isPending ?? false,
    /** All its words are learned. */
    isFinished,
    hasMore,
    /** It goes on with new words, with nothing to repeat before or after what was repeated today. */
    isWaitingWithNothingDue: isWaiting && due === 0,
    isWaitingWithWordsDue: isWaiting && due !== 0,
    isDone: isFinished || (isGoalReached && !hasMore),
    isEmpty: option !== undefined && required === 0 && unreleased === 0,
  };
}

/**
 * Opens the sheet of wordbooks, with one of them or the list; or starts a review, with new words first, as it is, or of
 * the wordbook that the day goes on with.
 */
export type StartAction = "show-lexicon" | "show-list" | "release" | "start" | "start-next";

export interface StartStep {
  label: MessageKey;
  /** Nothing to press without one. */
  action?: StartAction;
  /** The server may write the cards while the learner still looks at the setup. */
  preloads?: boolean;
  isBusy?: boolean;
}

interface Situation {
  /** Neither a wordbook nor the answer which there are. */
  isLoading: boolean;
  /** A review is being started. */
  isStarting: boolean;
  /** The day still asks for words of another wordbook. */
  hasNext?: boolean;
}

/** The one thing to do now. */
export function startStep(
  option: Option | undefined,
  { isLoading, isStarting, hasNext }: Situation,
): StartStep {
  const day = wordsToday(option);
  if (!option) return { label: isLoading ? "core_loading" : "core_no_review_today", isBusy: isLoading };
  if (day.isPending) return { label: "review_banner_disabled_cta", action: "show-lexicon" };
  if (day.isDone && hasNext) {
    return { label: "review_start_learning", action: "start-next", isBusy: isStarting };
  }
  if (day.isDone) return { label: "review_task_complete" };
  if (day.isWaitingWithWordsDue) {
    return { label: "review_continue_review", action: "release", isBusy: isStarting };
  }
  if (day.hasMore) {
    return { label: "review_continue_review", action: "start", preloads: true, isBusy: isStarting };
  }
  if (day.isEmpty) return { label: "wordbook_add_wordbook", action: "show-list" };
  if (day.required === 0) return { label: "core_no_review_today", isBusy: isStarting };
  return {
    label: "review_start_learning",
    action: "start",
    preloads: !day.isWaitingWithNothingDue,
    isBusy: isStarting,
  };
}

export const percentDone = ({
  required,
  completed,
}: Pick<ReturnType<typeof wordsToday>, "required" | "completed">) =>
  required > 0 ? Math.min(100, Math.floor((completed / required) * 100)) : 0;

/** Says how far the goal is, where there are no figures to tell it. */
export function goalSentence(day: ReturnType<typeof wordsToday>): { text: MessageKey; count?: number } {
  const remaining = Math.max(0, day.required - day.completed);
  if (remaining > 0) {
    return {
      text: day.isMine ? "my_wordbook_goal_remaining" : "review_lexicon_goal_clear_due",
      count: remaining,
    };
  }
  return day.hasMore
    ? { text: "my_wordbook_goal_done_more", count: day.extra }
    : { text: "review_banner_done_sub" };
}
