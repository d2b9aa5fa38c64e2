/*
 * Loads the summary of the week named by the route and shows one of three things: the report,
 * placeholders while the first load runs, or an error with a retry. The offset is cleaned before
 * it reaches the query, because it is part of the query's key. Pulling down and retrying both call
 * the same refetch.
 */
import { type RouteProp, useRoute } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { failureMessage } from "@/data/failureMessage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import type { RootRoutes } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import { useWeeklySummary } from "./queries";
import { WeekReport } from "./WeekReport";
import { readWeekOffset } from "./week";

/** What the learner did in one week. */
export function WeeklyReportScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "WeeklyReport">>();
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // A missing, negative or non-numeric offset becomes 0, and a fraction is rounded down.
  const weekOffset = readWeekOffset(params?.weekOffset);
  const { data: week, error, isFetching, refetch } = useWeeklySummary(weekOffset);

  // The spinner is kept for reloads of a week already on screen; during a first load the
  // placeholders show the waiting.
  const refreshControl = (
    <PullToRefresh refreshing={isFetching && week !== undefined} onRefresh={refetch} color={colors.accent} />
  );
  // Data is tested before the fetching flag, so a week already loaded stays visible during a
  // reload and after one that fails. Only the offset 1 gets a name before its range; other weeks
  // show the range alone.
  return (
    <Screen scroll={{ refreshControl }} column contentStyle={styles.page}>
      {week?.weekRange ? (
        <Text size="sm" color="gray500" align="center">
          {weekOffset === 1 ? `${t("weekly_prev_week")} · ${week.weekRange}` : week.weekRange}
        </Text>
      ) : null}
      {week ? (
        <WeekReport week={week} />
      ) : isFetching ? (
        <Placeholders />
      ) : (
        <ErrorState
          mode="banner"
          title={failureMessage(error, t("core_load_failed"))}
          retryLabel={t("core_retry")}
          onRetry={refetch}
        />
      )}
    </Screen>
  );
}

/**
 * Four cards with the growth and basis of the real figure cards, so the page keeps roughly its
 * shape when the data comes.
 */
const Placeholders = () => (
  <View style={styles.placeholders}>
    {[1, 2, 3, 4].map((card) => (
      <AppCard key={card} style={styles.placeholder}>
        <Skeleton width={72} height={13} borderRadius={4} />
        <Skeleton width={56} height={24} borderRadius={6} />
      </AppCard>
    ))}
  </View>
);

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  placeholders: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
  placeholder: { flexGrow: 1, flexBasis: "40%", gap: 4 },
});
