/*
 * Draws the outline of a small article card while its content is not there: a short bar, two title
 * bars and one at the foot. It loads nothing, and aria-hidden keeps it from screen readers.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Skeleton } from "@/ui/controls/Skeleton";

/** Stands in the place of the daily pick. */
export function TodayPickCardCompactSkeleton() {
  const { colors } = useTheme();
  return (
    <View aria-hidden style={[styles.pick, { backgroundColor: colors.cardRecommendBg }]}>
      <Skeleton width={64} height={15} borderRadius={6} />
      <Skeleton width="92%" height={14} borderRadius={6} style={styles.title} />
      <Skeleton width="70%" height={14} borderRadius={6} style={styles.secondLine} />
      <View style={styles.gap} />
      <Skeleton width={72} height={12} borderRadius={6} />
    </View>
  );
}

/**
 * The gap takes the height that is left and so holds the last bar at the foot. At the minimum of
 * 150, padding takes 28 and the bars with their margins 73, which leaves it 49.
 */
const styles = StyleSheet.create({
  pick: { flex: 1, minHeight: 150, padding: 14, borderRadius: 20 },
  title: { marginTop: 12 },
  secondLine: { marginTop: 6 },
  gap: { flex: 1, minHeight: 8 },
});
