import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { computeReviewProgress } from "./reviewProgress";
import type { ReviewState } from "./reviewState";

interface ReviewProgressLineProps extends Pick<ReviewState, "outcomes" | "sessionTotal"> {
  /** words that were done today before */
  base: number;
}

/** How far the day's review has come: done in green, to be repeated in yellow. */
export function ReviewProgressLine({ outcomes, sessionTotal, base }: ReviewProgressLineProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { doneCount, pendingCount, greenPercent, yellowPercent } = computeReviewProgress(
    outcomes,
    sessionTotal,
    base,
  );
  return (
    <View style={styles.line}>
      <View style={styles.track}>
        <View style={[styles.done, { width: `${greenPercent}%` }]} />
        <View style={[styles.pending, { width: `${yellowPercent}%` }]} />
      </View>
      {pendingCount > 0 ? (
        <View
          accessible
          accessibilityLabel={t("review_pending_reinforce", { count: pendingCount })}
          style={styles.badge}
        >
          <Text size="xs" weight="bold" color="warningText">{`↻ ${pendingCount}`}</Text>
        </View>
      ) : null}
      {sessionTotal > 0 ? (
        <Text size="sm" color="textSecondary" style={styles.count}>
          <Text size="sm" weight="bold" style={styles.count}>
            {base + doneCount}
          </Text>
          {` / ${base + sessionTotal}`}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    line: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 12 },
    track: {
      flex: 1,
      height: 8,
      flexDirection: "row",
      overflow: "hidden",
      borderRadius: radius.full,
      backgroundColor: colors.gray200,
    },
    done: { backgroundColor: colors.accent },
    pending: { backgroundColor: colors.warning },
    badge: {
      paddingVertical: 3,
      paddingHorizontal: 8,
      borderRadius: radius.full,
      backgroundColor: colors.warningSubtle,
    },
    count: { fontVariant: ["tabular-nums"] },
  });
