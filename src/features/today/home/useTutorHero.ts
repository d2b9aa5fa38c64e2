import { useEffect, useRef } from "react";
import { isFirstLoad } from "@/data/isFirstLoad";
import { useCurrentToday } from "@/features/today/streak/useCurrentToday";
import { resolvePersonaFigure } from "@/features/tutors/avatars";
import type { VoiceChannel } from "@/features/tutors/channelPreference";
import type { PlanHistoryLesson } from "@/features/tutors/planHistory";
import { daysUntil, formatScheduledDate, parseLessonDate } from "@/features/tutors/planLessons";
import {
  useCustomPersonas,
  usePlanHistoryDetail,
  usePlanHistoryList,
  useSelectedPersonaKey,
  useVoicePersonas,
  useVoiceSessions,
  useVoiceSummaries,
} from "@/features/tutors/queries";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import {
  resolveTodayFeedbackState,
  resolveTodayVoiceCardState,
  type TodayVoiceCardState,
} from "./heroStates";
import { splitLessonTitle } from "./lessonTitle";

/** Who the learner's tutor is, and what the two have before them today. */
export function useTutorHero(channel: VoiceChannel) {
  const { t, locale } = useMobileCoreI18n();
  const { personaKey, pending } = useSelectedPersonaKey();
  const hasTutor = personaKey !== "";
  const house = useVoicePersonas();
  const custom = useCustomPersonas();
  const summaries = useVoiceSummaries(1, personaKey, { enabled: hasTutor });
  const sessions = useVoiceSessions(1, personaKey, { enabled: hasTutor });
  const plans = usePlanHistoryList(personaKey, { enabled: hasTutor });
  const activePlan = plans.data?.plans.find(({ status }) => status === "active");
  const detail = usePlanHistoryDetail(activePlan?.id ?? 0, { enabled: activePlan !== undefined });
  useRefetchOnFocus(summaries.refetch, hasTutor, summaries.isStale);
  useRefetchOnFocus(sessions.refetch, hasTutor, sessions.isStale);
  useRefetchOnFocus(custom.refetch, true, custom.isStale);
  // Overnight the next lesson falls due.
  useRefetchOnFocus(plans.refetch, hasTutor, plans.isStale);
  useRefetchOnNewDay(plans.refetch, hasTutor);

  const tutor =
    custom.data?.find(({ id }) => id === personaKey) ?? house.data?.find(({ key }) => key === personaKey);
  const tutorName = tutor?.displayName || t("today_persona_placeholder");

  const lessons = detail.data?.plan?.lessons ?? [];
  const lessonOrder = activePlan?.todayLesson?.lessonOrder || activePlan?.currentLesson || 0;
  const lesson =
    lessons.find(({ sortOrder }) => sortOrder === lessonOrder) ??
    lessons.find(({ status }) => status !== "done");
  const todayStatus = activePlan?.todayLesson?.status;

  const latestSummary = summaries.data?.summaries[0];
  const summaryText = latestSummary?.summary_text.trim() ?? "";

  const state = resolveTodayVoiceCardState({
    interactionPending: pending || (!tutor && (isFirstLoad(house) || isFirstLoad(custom))),
    planLoaded: !hasTutor || plans.isFetched,
    planFailed: hasTutor && !plans.data,
    hasActivePlan: activePlan !== undefined,
    todayLessonStatus: todayStatus,
    lessonContentPending:
      (todayStatus === "due" || todayStatus === "completed") && isFirstLoad(detail) && !lesson,
    historyPending: isFirstLoad(summaries) || isFirstLoad(sessions),
    hasConversation: latestSummary !== undefined || (sessions.data?.sessions.length ?? 0) > 0,
  });

  return {
    personaKey,
    tutorName,
    figure: resolvePersonaFigure(personaKey, custom.data),
    activePlan,
    state,
    titleLines: splitLessonTitle(titleOf(state, { t, channel, tutorName, lesson, lessonOrder })),
    subtitle: subtitleOf(state, { t, locale, tutorName, lesson }),
    feedback: {
      state: resolveTodayFeedbackState({
        summaryText,
        summariesPending: pending || isFirstLoad(summaries),
        summariesFailed: summaries.isFetched && !summaries.data,
      }),
      text: summaryText,
    },
  };
}

/** Whoever stays past midnight has another lesson before them. */
function useRefetchOnNewDay(refetch: (options: { cancelRefetch: boolean }) => unknown, enabled: boolean) {
  const { day } = useCurrentToday();
  const knownDay = useRef(day);
  useEffect(() => {
    if (knownDay.current === day) return;
    knownDay.current = day;
    if (enabled) refetch({ cancelRefetch: false });
  }, [day, refetch, enabled]);
}

interface Content {
  t: Translator;
  channel: VoiceChannel;
  locale: string;
  tutorName: string;
  lesson?: PlanHistoryLesson;
  lessonOrder: number;
}

function titleOf(
  state: TodayVoiceCardState,
  { t, channel, tutorName, lesson, lessonOrder }: Omit<Content, "locale">,
): string {
  switch (state) {
    case "loading":
      return "";
    case "unavailable":
      return t("voice_overview_title");
    case "meet":
      return t("today_meet_title");
    case "chat":
    case "rest":
      return t(channel === "call" ? "today_chat_title_call" : "today_chat_title", { name: tutorName });
    default: {
      const n = lessonOrder || 1;
      const name = lesson?.name.trim();
      return name ? t("today_lesson_label", { n, name }) : t("voice_plans_lesson_n", { n });
    }
  }
}

function subtitleOf(
  state: TodayVoiceCardState,
  { t, locale, tutorName, lesson }: Omit<Content, "channel" | "lessonOrder">,
): string | undefined {
  if (state === "meet") return t("today_meet_desc", { name: tutorName });
  if (state === "chat") return t("today_chat_desc_free", { name: tutorName });
  if (state === "rest") return restDayLine(t, locale, lesson);
  return state === "done" ? `✓ ${t("today_cta_lesson_done")}` : undefined;
}

/** Tells of the next lesson, as far as it is known when it comes. */
function restDayLine(t: Translator, locale: string, lesson?: PlanHistoryLesson): string {
  const name = lesson?.name.trim();
  const date = lesson && parseLessonDate({ localDate: lesson.localDate });
  const days = date ? daysUntil(date) : 0;
  if (!name || !date || days < 1) return t("today_chat_next_generic");
  if (days === 1) return t("today_chat_next_tomorrow", { name });
  return t("today_chat_next_date", { name, date: formatScheduledDate(date, locale) });
}
