/*
 * Shows word statuses as a row of tabs, each with its count above its label. The component is
 * fully controlled: the parent gives the tabs, the current one and the counts, and a press only
 * reports the tab through onSelect.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { WORD_STATUS_LABELS, type WordCounts, type WordStatus } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface WordbookTabsProps {
  tabs: WordStatus[];
  current: WordStatus;
  /**
   * Missing until the counts have loaded.
   */
  counts?: WordCounts;
  onSelect: (tab: WordStatus) => void;
}

/** How many words stand where. */
export function WordbookTabs({ tabs, current, counts, onSelect }: WordbookTabsProps) {
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  return (
    <View accessibilityRole="tablist" style={styles.block}>
      {tabs.map((tab) => {
        const isCurrent = tab === current;
        // Falls back to 0 both without counts and for a status they lack, so a tab always has a
        // number to show and to read aloud.
        const count = counts?.[tab] ?? 0;
        return (
          <AnalyticsPressable
            key={tab}
            accessibilityRole="tab"
            accessibilityLabel={`${t(WORD_STATUS_LABELS[tab])}: ${count}`}
            accessibilityState={{ selected: isCurrent }}
            onPress={() => onSelect(tab)}
            style={dimsWhenPressed([styles.tab, isCurrent && styles.current])}
          >
            <ControlText style={[styles.count, isCurrent && styles.currentText]}>{count}</ControlText>
            <ControlText numberOfLines={1} style={[styles.label, isCurrent && styles.currentText]}>
              {t(WORD_STATUS_LABELS[tab])}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * With no flex basis, tabs start at the width of their content and share what is left equally:
 * contents of 40 and 60 in a row of 140 end up 60 and 80 wide. The outer radius of 18 less the
 * padding of 4 gives the tab radius of 14, which keeps the corners concentric. Tabular digits stop
 * a count from shifting as it changes.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    block: {
      flex: 1,
      minHeight: 60,
      flexDirection: "row",
      padding: 4,
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    // Longer names get more room.
    tab: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: 3,
      borderRadius: 14,
    },
    current: { backgroundColor: colors.accent },
    count: {
      fontSize: 17,
      fontWeight: typography.fontWeight.bold,
      fontVariant: ["tabular-nums"],
      color: colors.textPrimary,
    },
    label: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    currentText: { color: colors.textInverse },
  });
