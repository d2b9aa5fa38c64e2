/*
 * Lists plans, of one tutor or of all, as cards that report the id of the plan that was tapped.
 * The pane runs the query, which is held back until it is active, and hands the query's flags to
 * the shared list. One clock value goes to all the cards, so their dates are worked out from the
 * same moment.
 */
import { StyleSheet, View } from "react-native";
import type { PlanHistoryItem } from "@/features/tutors/planHistory";
import { usePlanHistoryList } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { useNow } from "@/ui/useNow";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { HistoryList } from "./HistoryList";
import { PlanMark } from "./PlanMark";
import { PlanProgressBar } from "./PlanProgressBar";
import { PlanStatusBadge } from "./PlanStatusBadge";
import { PressableCard } from "./PressableCard";
import { hasStopped } from "./planRules";
import { formatPlanSpan, formatSessionDate } from "./sessionDates";

interface PlanHistoryListPaneProps {
  /** Without one: the plans of all tutors. */
  personaKey?: string;
  /** False until it is first looked at. */
  active: boolean;
  onOpenPlan: (planId: number) => void;
}

/** The plans that tutors made for the learner. */
export function PlanHistoryListPane({ personaKey, active, onOpenPlan }: PlanHistoryListPaneProps) {
  const { t } = useMobileCoreI18n();
  const now = useNow();
  const { data, isPending, isFetching, isError, isStale, refetch } = usePlanHistoryList(personaKey, {
    enabled: active,
  });
  // The flag is needed here as well, so that gaining focus doesn't load a pane that nobody has
  // looked at.
  useRefetchOnFocus(refetch, active, isStale);
  // Missing data counts as an empty list; the flags handed on below tell loading and failure apart
  // from having no plans.
  const plans = data?.plans ?? [];
  return (
    <HistoryList
      title={t("voice_plans_list_title")}
      count={plans.length}
      items={plans}
      renderItem={(plan) => <PlanCard plan={plan} now={now} onPress={() => onOpenPlan(plan.id)} />}
      isLoading={isPending}
      isRefreshing={isFetching}
      onRefresh={() => void refetch()}
      failure={isError ? t("voice_overview_sessions_error") : undefined}
      empty={{ title: t("voice_plans_empty_title"), hint: t("voice_plans_empty_hint") }}
    />
  );
}

interface PlanCardProps {
  plan: PlanHistoryItem;
  now: number;
  onPress: () => void;
}

function PlanCard({ plan, now, onPress }: PlanCardProps) {
  const { t, locale } = useMobileCoreI18n();
  const isOver = hasStopped(plan);
  // An active plan gives its start date and current lesson, any other its span and, if it stopped,
  // the lesson where it did. Otherwise the second entry is false and is filtered out, so the line
  // doesn't end in a separator.
  const when =
    plan.status === "active"
      ? [
          formatSessionDate(plan.startAt, now, locale, t),
          t("voice_plans_lesson_n", { n: plan.currentLesson }),
        ]
      : [
          formatPlanSpan(plan, now, locale, t),
          isOver && t("voice_plans_stopped_at_lesson", { n: plan.currentLesson }),
        ];
  return (
    <PressableCard onPress={onPress}>
      <View style={styles.firstLine}>
        <Text
          weight="semibold"
          numberOfLines={1}
          color={isOver ? "gray500" : "textPrimary"}
          style={styles.title}
        >
          {plan.title}
        </Text>
        <PlanStatusBadge item={plan} t={t} />
      </View>
      <Text size="sm" color="gray500" numberOfLines={1}>
        {when.filter(Boolean).join(" · ")}
      </Text>
      <View style={styles.way}>
        <PlanProgressBar done={plan.doneLessons} total={plan.totalLessons} muted={isOver} />
        <PlanMark plan={plan} />
      </View>
    </PressableCard>
  );
}

/**
 * The top padding of way leaves room for the mark, which is placed absolutely and takes no space
 * itself. The flag is 22 tall and starts 4 above the bottom, so it reaches 26; the padding of 25
 * and the height of the bar have to cover that.
 */
const styles = StyleSheet.create({
  firstLine: { flexDirection: "row", alignItems: "center", gap: spacing.sm, marginBottom: spacing.xs },
  title: { flex: 1, fontSize: 17 },
  way: { paddingTop: 25 },
});
