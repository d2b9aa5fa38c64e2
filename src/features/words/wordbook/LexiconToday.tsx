/*
 * Shows one lexicon on its own: a title row with its colour and a button to leave, four counts for
 * the day, and below them either a mark that it is in use or a bar that switches to it. The
 * figures are read from the entry passed in and no state is held here, so the two buttons do
 * nothing but call back to the owner.
 */
import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PRIMARY_BAR, PRIMARY_BAR_DISABLED_SHADOW, PRIMARY_BAR_TEXT, radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { LexiconSpine } from "./LexiconSpine";
import { PillButton } from "./PickerHeader";
import type { ReviewLexiconEntry } from "./reviewLexicon";

interface LexiconTodayProps {
  entry: ReviewLexiconEntry;
  /**
   * Reached through the bar at the bottom, which is drawn only while the entry is not selected.
   */
  onSwitch: () => void;
  onClose: () => void;
  t: Translator;
}

/** How a lexicon stands today whose words are learned. */
export function LexiconToday({ entry, onSwitch, onClose, t }: LexiconTodayProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.page}>
      <View style={styles.header}>
        <LexiconSpine color={entry.color} height={24} />
        <Text size="lg" weight="bold" accessibilityRole="header" style={styles.name}>
          {entry.name}
        </Text>
        <PillButton title={t("core_cancel")} onPress={onClose} />
      </View>
      <View style={styles.stats}>
        <StatCell label={t("core_due")} value={entry.todayDue} />
        <StatCell label={t("core_target")} value={entry.totalRequired} />
        <StatCell label={t("user_task_completed")} value={entry.totalCompleted} />
        <StatCell label={t("core_wb_unreleased")} value={entry.unreleasedCount} />
      </View>
      {entry.selected ? (
        <View style={styles.inUse}>
          <Check size={18} color={colors.accent} />
          <ControlText style={styles.inUseText}>{t("core_in_use")}</ControlText>
        </View>
      ) : (
        <PrimaryBar title={t("core_switch_to_review")} onPress={onSwitch} />
      )}
    </View>
  );
}

/**
 * The default turns an undefined count into 0, so a figure that has not arrived still fills its
 * cell. The cell is one accessible element: a screen reader hears label and number together, as in
 * "label: 5", instead of stopping at each.
 */
function StatCell({ label, value = 0 }: { label: string; value?: number }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.cell}>
      <Text size="xl" weight="bold">
        {value}
      </Text>
      <Text size="xs" color="textSecondary" align="center">
        {label}
      </Text>
    </View>
  );
}

/**
 * The in-use block starts from the tokens of the bar whose place it takes. Its own keys come after
 * the spreads and so win over equal keys in the tokens; moved before them, they could be
 * overwritten.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: spacing.lg, padding: spacing.lg, paddingBottom: spacing.sm },
    header: { flexDirection: "row", alignItems: "center", gap: 12 },
    name: { flex: 1 },
    stats: {
      flexDirection: "row",
      paddingVertical: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.surfaceSunken,
    },
    cell: { flex: 1, alignItems: "center", gap: 2, paddingHorizontal: 4 },
    inUse: {
      ...PRIMARY_BAR,
      ...PRIMARY_BAR_DISABLED_SHADOW,
      flexDirection: "row",
      gap: spacing.sm,
      backgroundColor: colors.accentSubtle,
    },
    inUseText: { ...PRIMARY_BAR_TEXT, color: colors.accent },
  });
