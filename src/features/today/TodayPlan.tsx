import type { NavigationProp } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import type { useCurrentToday } from "./streak/useCurrentToday";
import { TodayCardNotice, TodayTaskCardSkeleton } from "./TodayPlaceholders";
import { TodayTaskCard } from "./TodayTaskCard";
import { useGuideEntry } from "./useGuideEntry";
import { useTaskRouting } from "./useTaskRouting";

interface TodayPlanProps {
  current: ReturnType<typeof useCurrentToday>;
  personaKey: string;
  tutors: (VoicePersona | CustomPersona)[];
  navigation: Pick<NavigationProp<RootRoutes>, "navigate" | "isFocused">;
}

/** What there is to do today, or why there is nothing to show. */
export function TodayPlan({ current: { today, query }, ...options }: TodayPlanProps) {
  const { t } = useMobileCoreI18n();
  const queryClient = useQueryClient();
  const guideEntry = useGuideEntry(options.personaKey);
  const { openLexiconTask, openTask } = useTaskRouting({
    ...options,
    reload() {
      void query.refetch();
      void queryClient.refetchQueries({ queryKey: queryKeys.voice.customPersonas() });
      void queryClient.refetchQueries({ queryKey: queryKeys.voice.personas() });
    },
  });

  const notice = { title: t("today_tasks_title"), guideEntry: guideEntry("inCard") };
  if (!today) {
    // A plan of yesterday is still there while today's is asked for.
    const hasFailed = query.isError && !query.isFetching;
    if (!hasFailed) return <TodayTaskCardSkeleton guideEntry={guideEntry("taskCard")} />;
    return <TodayCardNotice {...notice} message={t("today_load_failed")} onRetry={query.refetch} />;
  }
  if (today.tasks.length === 0) return <TodayCardNotice {...notice} message={t("today_tasks_empty")} />;
  return (
    <TodayTaskCard
      data={today}
      guideEntry={guideEntry("taskCard")}
      variant="split"
      onStartLexiconTask={openLexiconTask}
      onNavigateTask={openTask}
    />
  );
}
