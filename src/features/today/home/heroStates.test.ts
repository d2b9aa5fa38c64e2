/*
 * Checks the three resolvers behind the tutor's card on Home: which state it shows, which text its
 * button gets and which feedback state applies.
 */
import {
  resolveTodayFeedbackState,
  resolveTodayVoiceCardState,
  resolveTodayVoiceCtaKey,
  type TodayVoiceCardInput,
} from "./heroStates";

/**
 * The plans have come and none is active, nothing is pending and there is no conversation.
 * Unchanged, this gives "meet".
 */
const quiet: TodayVoiceCardInput = {
  interactionPending: false,
  planLoaded: true,
  planFailed: false,
  hasActivePlan: false,
  lessonContentPending: false,
  historyPending: false,
  hasConversation: false,
};
const plan = { hasActivePlan: true };

// Rows that set two flags pin the order of the checks: an unknown tutor goes before a failed plan,
// a failed plan before a conversation, and a conversation before a pending history. A day with
// status "none" is "rest" without waiting for lesson content. "moved" is neither "none" nor
// "completed", so it counts as a lesson.
test.each([
  [{ interactionPending: true, planFailed: true }, "loading"],
  [{ planLoaded: false }, "loading"],
  [{ planFailed: true, hasConversation: true }, "unavailable"],
  [{ hasConversation: true, historyPending: true }, "chat"],
  [{ historyPending: true }, "loading"],
  [{}, "meet"],
  [plan, "unavailable"],
  [{ ...plan, todayLessonStatus: "none", lessonContentPending: true }, "rest"],
  [{ ...plan, todayLessonStatus: "due", lessonContentPending: true }, "loading"],
  [{ ...plan, todayLessonStatus: "due" }, "lesson"],
  [{ ...plan, todayLessonStatus: "moved" }, "lesson"],
  [{ ...plan, todayLessonStatus: "completed" }, "done"],
])("%j shows %s", (known, state) => {
  expect(resolveTodayVoiceCardState({ ...quiet, ...known })).toBe(state);
});

test("the button says what it starts", () => {
  // The channel changes the text for "done" and "unavailable", but not for "lesson".
  expect(resolveTodayVoiceCtaKey("done", "call")).toBe("today_cta_continue_call");
  expect(resolveTodayVoiceCtaKey("unavailable", "call")).toBe("today_chat_cta_call");
  expect(resolveTodayVoiceCtaKey("lesson", "call")).toBe("today_cta_lesson_start");
});

test("feedback that is known stays while it is asked for again", () => {
  expect(resolveTodayFeedbackState({ summaryText: "Good", summariesPending: true })).toBe("summary");
  // The text is trimmed before it is tested, so a lone space counts as no summary.
  const none = { summaryText: " ", summariesPending: false };
  expect(resolveTodayFeedbackState(none)).toBe("empty");
  expect(resolveTodayFeedbackState({ ...none, summariesFailed: true })).toBe("failed");
});
