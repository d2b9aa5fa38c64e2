/*
 * Draws two small buttons at the right end of a row, each with an icon, a label and an info mark,
 * and reports which measure was pressed. What is then opened is left to the owner, which receives
 * "difficulty" or "progress". Both buttons come from one item component and differ in label, icon
 * and the metric bound into their handler.
 */
import Info from "lucide-react-native/icons/info";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { SharkFinIcon } from "@/ui/drawings/SharkFinIcon";
import type { WordbookMetric } from "./WordbookMetricSheet";

/** Names the two measures right above them, and opens what they mean. */
export function MetricLegend({ onExplain }: { onExplain: (metric: WordbookMetric) => void }) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.legend}>
      <Item
        label={t("wordbook_legend_difficulty")}
        icon={<SharkFinIcon size={14} color={colors.textSecondary} />}
        onPress={() => onExplain("difficulty")}
      />
      <Item
        label={t("wordbook_legend_progress")}
        icon={<OrvoIcon size={20} variant="fill" color={colors.accent} />}
        onPress={() => onExplain("progress")}
      />
    </View>
  );
}

/**
 * The item is at least 24 high, and the hit slop adds 10 above and 10 below, so the touch area is
 * at least 44 high. At the sides it adds 6: two items with a gap of 18 still keep 6 between their
 * touch areas.
 */
function Item({ label, icon, onPress }: { label: string; icon: ReactNode; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={{ top: 10, bottom: 10, left: 6, right: 6 }}
      onPress={onPress}
      style={dimsWhenPressed(styles.item)}
    >
      {icon}
      <Text size="sm" weight="semibold" color="textSecondary">
        {label}
      </Text>
      <Info size={14} color={colors.textTertiary} />
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: "row", justifyContent: "flex-end", gap: 18, paddingHorizontal: 4 },
  item: { minHeight: 24, flexDirection: "row", alignItems: "center", gap: 5 },
});
