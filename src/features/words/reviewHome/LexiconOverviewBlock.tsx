import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { blockStyle } from "./blockStyle";

export interface OverviewSegment {
  key: string;
  label: string;
  count: number;
  color: string;
}

interface LexiconOverviewBlockProps {
  title: string;
  totalText: string;
  segments: OverviewSegment[];
  loading: boolean;
  onPress: () => void;
}

/** How many words of a wordbook stand where. */
export function LexiconOverviewBlock({
  title,
  totalText,
  segments,
  loading,
  onPress,
}: LexiconOverviewBlockProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${title}, ${totalText}`}
      onPress={onPress}
      style={dimsWhenPressed(styles.block, 0.88)}
    >
      <View>
        <Text size="sm" weight="bold" numberOfLines={1}>
          {title}
        </Text>
        <View style={styles.total}>
          <Text size="xs" weight="semibold" color="textSecondary" numberOfLines={1} style={styles.shrinking}>
            {totalText}
          </Text>
          <ChevronRight size={14} color={colors.textSecondary} />
        </View>
      </View>
      {loading ? (
        <View style={styles.loading}>
          <Spinner />
        </View>
      ) : (
        <>
          <View style={styles.bar}>
            {segments
              .filter(({ count }) => count > 0)
              .map(({ key, count, color }) => (
                <View key={key} style={{ flexGrow: count, backgroundColor: color }} />
              ))}
          </View>
          <View style={styles.legend}>
            {segments.map(({ key, label, count, color }) => (
              <View key={key} style={styles.line}>
                <View style={[styles.dot, { backgroundColor: color }]} />
                <Text
                  size="xs"
                  weight="semibold"
                  color="textSecondary"
                  numberOfLines={1}
                  style={styles.label}
                >
                  {label}
                </Text>
                <Text size="xs" weight="bold" style={styles.count}>
                  {count}
                </Text>
              </View>
            ))}
          </View>
        </>
      )}
    </AnalyticsPressable>
  );
}

export const overviewTotal = (segments: OverviewSegment[]): number =>
  segments.reduce((total, { count }) => total + Math.max(0, count), 0);

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    block: blockStyle(colors),
    total: { flexDirection: "row", alignItems: "center", gap: 2, marginTop: 2 },
    shrinking: { flexShrink: 1 },
    loading: { height: 60, alignItems: "center", justifyContent: "center" },
    bar: {
      height: 10,
      flexDirection: "row",
      borderRadius: 5,
      overflow: "hidden",
      backgroundColor: colors.border,
    },
    legend: { gap: 6 },
    line: { flexDirection: "row", alignItems: "center", gap: 6 },
    dot: { width: 8, height: 8, borderRadius: 4 },
    label: { flex: 1 },
    count: { fontVariant: ["tabular-nums"] },
  });
