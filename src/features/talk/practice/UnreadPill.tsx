/*
 * Shows how many messages are unread in a pill that floats over the lower end of its parent, and
 * is gone when there are none. It neither counts nor scrolls: the number comes from the caller,
 * and a press is handed back to it.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface UnreadPillProps {
  count: number;
  onPress: () => void;
}

/** Leads down to what has come while one read further up. */
export function UnreadPill({ count, onPress }: UnreadPillProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  if (count === 0) return null;
  // Serves as the visible text and as the accessibility label, so both name the same count.
  const label = t("core_voice_unread_messages", { count });
  return (
    <View style={styles.place}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={label}
        hitSlop={6}
        onPress={onPress}
        style={dimsWhenPressed([styles.pill, { backgroundColor: colors.surface }])}
      >
        <ChevronDown size={18} color={colors.accentDark} />
        <Text size="sm" weight="semibold" color="accentDark">
          {label}
        </Text>
      </AnalyticsPressable>
    </View>
  );
}

/**
 * The place spans the full width to centre the pill. With "box-none" it takes no touches itself,
 * so the list beside the pill can still be scrolled and pressed. The pill is at least 36 high, and
 * its hitSlop of 6 above and below makes that 48 for the finger.
 */
const styles = StyleSheet.create({
  place: {
    position: "absolute",
    right: 0,
    bottom: 12,
    left: 0,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  pill: {
    minHeight: 36,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    ...shadows.md,
  },
});
