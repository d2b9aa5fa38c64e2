import { useDeferredValue, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { type Favorites, useDailyRecommendQuery } from "@/features/articles/queries";
import { formatDay } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { FadeInView } from "@/ui/moving/FadeInView";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { FeedCard } from "./FeedCard";
import { FeedFailed } from "./FeedFailed";
import { isTodayFeed, relativeDayLabel } from "./feedDays";
import type { DailyRecommendDay } from "./feedsApi";

interface RecommendedTabProps extends Favorites {
  /** Changes when the feed has to be fetched anew; 0 at first. */
  resetSignal: number;
}

export const RECOMMENDED_DAYS = 14;
const DAY_DELAY = 70;
/** So many cards fill the screen of a phone. */
const SCREENFUL = 6;

/** What was recommended on each of the last days. */
export function RecommendedTab({ resetSignal, ...favorites }: RecommendedTabProps) {
  const { t } = useMobileCoreI18n();
  const { data, isError, isFetching, isStale, refetch } = useDailyRecommendQuery(RECOMMENDED_DAYS);
  useRefetchOnFocus(refetch, true, isStale);
  useEffect(() => {
    if (resetSignal > 0) void refetch();
  }, [resetSignal, refetch]);

  if (!data) return isError ? <FeedFailed onRetry={refetch} /> : <Placeholders />;
  const days = data.days.filter(({ items }) => items.length > 0);
  if (days.length === 0) {
    return (
      <AppCard style={styles.empty}>
        <EmptyState
          mood="warm"
          title={t("core_recommend_empty_today")}
          description={t("core_recommend_empty_today_desc")}
        />
      </AppCard>
    );
  }
  return (
    <View style={styles.days}>
      <Days days={days} {...favorites} />
      {isFetching ? <Refreshing /> : null}
    </View>
  );
}

/** The latest days fill the screen. The others lie below them and follow, so that nobody waits for their cards. */
function Days({ days, ...favorites }: Favorites & { days: DailyRecommendDay[] }) {
  const { t, locale } = useMobileCoreI18n();
  const shown = useDeferredValue(days, screenfulOf(days));
  return (
    <>
      {shown.map(({ feedDate, items }, position) => (
        <FadeInView key={feedDate} delay={position * DAY_DELAY} style={styles.day}>
          {isTodayFeed(feedDate) ? null : (
            <View style={styles.dayHeader}>
              <Text weight="bold" accessibilityRole="header">
                {relativeDayLabel(feedDate, t)}
              </Text>
              <Text size="xs" color="textTertiary">
                {formatDay(feedDate, locale, "UTC") || feedDate}
              </Text>
            </View>
          )}
          {items.map((item) => (
            <FeedCard
              key={item.articleId}
              {...favorites}
              id={item.articleId}
              article={item}
              read={Boolean(item.readAt)}
              archived={item.status === "archived"}
            />
          ))}
        </FadeInView>
      ))}
    </>
  );
}

function screenfulOf(days: DailyRecommendDay[]) {
  let cards = 0;
  return days.filter(({ items }) => {
    const isInSight = cards < SCREENFUL;
    cards += items.length;
    return isInSight;
  });
}

/** Lies in the gap above the first card: nothing moves when it comes and goes. */
function Refreshing() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={[styles.refreshing, { backgroundColor: colors.surfaceRaised }]}>
      <Spinner />
      <Text size="xs" color="textSecondary">
        {t("core_refreshing")}
      </Text>
    </View>
  );
}

function Placeholders() {
  return (
    <View style={styles.day}>
      {[1, 0.75, 0.5].map((opacity) => (
        <AppCard key={opacity} style={[styles.placeholder, { opacity }]}>
          <Skeleton width="88%" />
          <Skeleton width="70%" />
        </AppCard>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { minHeight: 220 },
  days: { gap: spacing.lg },
  refreshing: {
    position: "absolute",
    top: -18,
    alignSelf: "center",
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingHorizontal: 12,
    paddingVertical: 2,
    borderRadius: radius.full,
    pointerEvents: "none",
    ...shadows.sm,
  },
  day: { gap: 12 },
  dayHeader: { flexDirection: "row", alignItems: "baseline", gap: spacing.sm },
  placeholder: { gap: 12 },
});
