import { planStatsMessage } from "@/features/progress/celebrations/planCelebration";
import { formatScheduledDate, parseLessonDate } from "@/features/tutors/planLessons";
import type { Translator } from "@/i18n/messages";
import type { CelebrationBannerSpec } from "./CelebrationBanner";
import type { LessonNews } from "./createInCallCelebration";

const PLAN_MS = 3000;
const LESSON_MS = 2600;

/** A banner's words for a finished lesson or plan. */
export function bannerTexts(
  news: LessonNews,
  t: Translator,
  locale: string,
): Omit<CelebrationBannerSpec, "id"> {
  const { celebration, planDone, egg, xp } = news;
  if (planDone) {
    const stats = planStatsMessage(planDone);
    const title = t("celebration_banner_plan_title", { title: news.planTitle });
    return { gold: true, icon: "🏁", title, sub: t(stats.key, stats.vars), durationMs: PLAN_MS };
  }
  const n = celebration.lessonOrdinal;
  const day = celebration.nextLessonDate && parseLessonDate({ plannedDate: celebration.nextLessonDate });
  const date = day ? formatScheduledDate(day, locale) : "";
  const next = date ? t("celebration_banner_lesson_sub", { date, name: celebration.nextLessonName }) : "";
  const sub = xp === undefined ? next : t("celebration_banner_lesson_sub_xp", { xp, date });
  const green = { gold: false, sub, durationMs: LESSON_MS };
  switch (egg) {
    case "perfect":
      return {
        ...green,
        gold: true,
        icon: "✨",
        title: t("celebration_egg_perfect_title", { n }),
        sub: t("celebration_egg_perfect_sub", { count: news.pointCount }),
      };
    case "first":
      return {
        ...green,
        icon: "⚓",
        title: t("celebration_egg_first_title"),
        sub: t("celebration_egg_first_sub"),
      };
    case "dawn":
      return { ...green, icon: "🌅", title: t("celebration_egg_dawn_title", { n }) };
    case "night":
      return { ...green, icon: "🌙", title: t("celebration_egg_night_title", { n }) };
    case "combo":
      return { ...green, icon: "🌊", title: t("celebration_egg_combo_title", { days: news.lessonDays }) };
    default:
      return {
        ...green,
        icon: "✓",
        title: t("celebration_banner_lesson_title", { n, name: celebration.lessonName }),
      };
  }
}
