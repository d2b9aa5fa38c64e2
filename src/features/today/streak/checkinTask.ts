import type { Translator } from "@/i18n/messages";
import type { CheckinCalendar } from "./api";

/** What today's check-in asks for: that of the active wordbook where it takes part, else of all of them. */
export function checkinTask(calendar: CheckinCalendar, activeLexiconId: number | null) {
  const lexicon = calendar.lexicons?.find(({ lexiconId }) => lexiconId === activeLexiconId);
  if (!lexicon) {
    const { requiredForCheckin, completedForCheckin, remainingToCheckin, backlogPendingCount } = calendar;
    return {
      required: requiredForCheckin,
      completed: completedForCheckin,
      remaining: remainingToCheckin,
      backlog: backlogPendingCount,
    };
  }
  const { totalRequired: required, totalCompleted: completed } = lexicon;
  return { required, completed, remaining: Math.max(0, required - completed), backlog: 0 };
}

export type CheckinTask = ReturnType<typeof checkinTask>;

/** Nothing once today is checked in although something was left: the day asks for no more. */
export function taskText(
  calendar: CheckinCalendar,
  { required, completed, remaining }: CheckinTask,
  t: Translator,
): string {
  if (calendar.participatingLexiconCount === 0) return t("core_no_participating_wordbooks_for_checkin");
  if (calendar.alreadyCheckedToday && remaining > 0) return "";
  if (calendar.manualCheckinAllowed) return t("core_idle_manual_checkin");
  return required > 0 ? t("core_checkin_task", { completed, required }) : t("core_no_checkin_task");
}

export function buttonTitle(calendar: CheckinCalendar, { remaining }: CheckinTask, t: Translator): string {
  if (calendar.alreadyCheckedToday) return t("core_checked_in_today");
  if (calendar.participatingLexiconCount === 0) return t("core_enable_wordbook_checkin");
  if (calendar.canCheckinToday) return t("core_check_in_now");
  return remaining > 0 ? t("core_finish_more", { count: remaining }) : t("core_complete_today_review_first");
}
