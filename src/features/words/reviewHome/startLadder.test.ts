/*
 * Checks the figures of a wordbook's day and the one step that the start button offers for them.
 * Each case lays a few changed fields over a wordbook with nothing to do, so a row shows just what
 * makes the difference. The same merged option goes through wordsToday, directly or by way of
 * startStep, before label, percentage and sentence are compared.
 */
import type { LexiconReviewOption } from "@/features/words/lexiconTypes";
import { goalSentence, percentDone, startStep, wordsToday } from "./startLadder";

/**
 * The totals are left out here, so a case without them falls back to the counts of the reviews.
 */
const NOTHING: LexiconReviewOption & { isPlatformLexicon: boolean; isPending: boolean } = {
  lexicon_id: 7,
  code: "travel",
  name: "On the Road",
  today_due_count: 0,
  today_required_count: 0,
  completed_count: 0,
  unreleased_count: 0,
  daily_new_word_limit: 10,
  new_words_goal: 0,
  new_words_completed: 0,
  remaining_cap: 0,
  task_status: "in_progress",
  isPlatformLexicon: true,
  isPending: false,
};
/**
 * Goal met at 20 of 20. Words due beyond those 20 count as extra, since the code is that of the
 * learner's own wordbook.
 */
const mine = { code: "my-default", isPlatformLexicon: false, total_required: 20, total_completed: 20 };
const waiting = { task_status: "waiting_new_words", total_required: 10, unreleased_count: 90 };

// The order of the checks in startStep decides these. With 25 due, 25 - 20 = 5 extra words keep
// the wordbook going; with 20 due there is no extra and it is done. A total of 0 is kept as it is,
// so the 5 required reviews do not count, and the one unreleased word keeps the wordbook from
// being empty.
test.each<[string, Partial<typeof NOTHING>, object]>([
  ["not learned yet", { isPending: true }, { label: "review_banner_disabled_cta", action: "show-lexicon" }],
  ["all its words learned", { total_completed: 12 }, { label: "review_task_complete" }],
  [
    "the goal reached, with more of one's own words due",
    { ...mine, today_due_count: 25 },
    { label: "review_continue_review", action: "start", preloads: true },
  ],
  ["the goal reached, and no more", { ...mine, today_due_count: 20 }, { label: "review_task_complete" }],
  [
    "repeated, new words wait",
    { ...waiting, today_due_count: 4, total_completed: 4 },
    { label: "review_continue_review", action: "release" },
  ],
  [
    "nothing to repeat, new words wait",
    waiting,
    { label: "review_start_learning", action: "start", preloads: false },
  ],
  ["empty", {}, { label: "wordbook_add_wordbook", action: "show-list" }],
  ["nothing today, words for later", { unreleased_count: 3 }, { label: "core_no_review_today" }],
  [
    "words due; an absent total is that of the reviews",
    { today_required_count: 5, completed_count: 1 },
    { label: "review_start_learning", action: "start", preloads: true },
  ],
  [
    "a total of nothing counts before the reviews",
    { today_required_count: 5, total_required: 0, unreleased_count: 1 },
    { label: "core_no_review_today" },
  ],
])("%s", (_, today, step) => {
  const option = { ...NOTHING, ...today };
  const { label, action, preloads } = startStep(option, { isLoading: false, isStarting: false });
  // toEqual passes over undefined fields, so a row may leave out an action or preload that the
  // step lacks.
  expect({ label, action, preloads }).toEqual(step);
});

test("a wordbook that is done leads to the next one while the day asks for it", () => {
  const done = { ...NOTHING, ...mine, today_due_count: 20 };
  // The goal is met with no extra words, so only hasNext turns the finished step into a start of
  // the next wordbook.
  const step = startStep(done, { isLoading: false, isStarting: false, hasNext: true });
  expect(step).toEqual({ label: "review_start_learning", action: "start-next", isBusy: false });
});

test("without a wordbook the button waits or says that there is nothing", () => {
  const step = (isLoading: boolean) => startStep(undefined, { isLoading, isStarting: false });
  expect(step(true)).toEqual({ label: "core_loading", isBusy: true });
  expect(step(false)).toEqual({ label: "core_no_review_today", isBusy: false });
});

// Percentages are rounded down and capped: 20 of 32 is 62.5 and gives 62, while 23 of 20 gives
// 100. The counts are the words left, 32 - 20 = 12 and 20 - 13 = 7, or the extra ones, 25 - 20 =
// 5.
test.each<[Partial<typeof NOTHING>, number, object]>([
  [{ total_required: 32, total_completed: 20 }, 62, { text: "review_lexicon_goal_clear_due", count: 12 }],
  [{ ...mine, total_completed: 13 }, 65, { text: "my_wordbook_goal_remaining", count: 7 }],
  [{ ...mine, today_due_count: 25 }, 100, { text: "my_wordbook_goal_done_more", count: 5 }],
  [{ ...mine, total_completed: 23 }, 100, { text: "review_banner_done_sub" }],
])("%j is %i percent of the day", (today, percent, sentence) => {
  const day = wordsToday({ ...NOTHING, ...today });
  expect(percentDone(day)).toBe(percent);
  expect(goalSentence(day)).toEqual(sentence);
});
