import type { VoiceChannel } from "@/features/tutors/channelPreference";
import type { MessageKey } from "@/i18n/messages";

/** What the tutor's card on Home has to say. */
export type TodayVoiceCardState = "loading" | "unavailable" | "chat" | "meet" | "rest" | "lesson" | "done";

export interface TodayVoiceCardInput {
  /** It is not known yet who the tutor is. */
  interactionPending: boolean;
  /** The list of plans has come, has failed, or is not needed. */
  planLoaded: boolean;
  planFailed: boolean;
  hasActivePlan: boolean;
  /** of the active plan: "due", "completed", "none" or another one */
  todayLessonStatus?: string;
  lessonContentPending: boolean;
  historyPending: boolean;
  hasConversation: boolean;
}

export function resolveTodayVoiceCardState(input: TodayVoiceCardInput): TodayVoiceCardState {
  if (input.interactionPending || !input.planLoaded) return "loading";
  if (input.planFailed) return "unavailable";
  if (!input.hasActivePlan) {
    if (input.hasConversation) return "chat";
    return input.historyPending ? "loading" : "meet";
  }
  if (!input.todayLessonStatus) return "unavailable";
  if (input.todayLessonStatus === "none") return "rest";
  if (input.lessonContentPending) return "loading";
  return input.todayLessonStatus === "completed" ? "done" : "lesson";
}

export function resolveTodayVoiceCtaKey(state: TodayVoiceCardState, channel: VoiceChannel): MessageKey {
  const isCall = channel === "call";
  if (state === "meet") return "today_cta_meet";
  if (state === "lesson") return "today_cta_lesson_start";
  if (state === "done") return isCall ? "today_cta_continue_call" : "today_cta_continue_chat";
  return isCall ? "today_chat_cta_call" : "today_chat_cta";
}

export type TodayFeedbackState = "summary" | "pending" | "failed" | "empty";

export function resolveTodayFeedbackState({
  summaryText,
  summariesPending,
  summariesFailed = false,
}: {
  summaryText: string;
  summariesPending: boolean;
  summariesFailed?: boolean;
}): TodayFeedbackState {
  if (summaryText.trim()) return "summary";
  if (summariesPending) return "pending";
  return summariesFailed ? "failed" : "empty";
}
