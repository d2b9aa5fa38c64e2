import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { SelectOption } from "./selectOption";

interface OptionRowProps {
  option: SelectOption;
  isCurrent: boolean;
  /** In a panel, which has no margins of its own; an icon shows only there. */
  inPanel?: boolean;
  onPress: () => void;
}

/** One choice of a select list. */
export function OptionRow({ option, isCurrent, inPanel = false, onPress }: OptionRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      disabled={option.disabled}
      onPress={onPress}
      accessibilityRole="radio"
      accessibilityLabel={inPanel ? option.label : undefined}
      accessibilityState={{ checked: isCurrent, disabled: option.disabled }}
      style={dimsWhenPressed([styles.row, inPanel && styles.panelRow, option.disabled && styles.disabled])}
    >
      {inPanel && option.icon ? <View style={styles.icon}>{option.icon}</View> : null}
      <View style={styles.texts}>
        <ControlText style={[styles.label, isCurrent && styles.current]}>{option.label}</ControlText>
        {option.description ? (
          <Text style={[styles.description, inPanel && styles.panelDescription]}>{option.description}</Text>
        ) : null}
      </View>
      {isCurrent ? <Check size={inPanel ? 14 : 16} color={colors.accent} /> : null}
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingVertical: 14,
      borderBottomWidth: 1,
      borderBottomColor: colors.border,
    },
    panelRow: { paddingVertical: 12, paddingHorizontal: 16, borderBottomWidth: StyleSheet.hairlineWidth },
    disabled: { opacity: 0.5 },
    icon: {
      width: 32,
      height: 32,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 8,
      backgroundColor: colors.accentSubtle,
    },
    texts: { flex: 1 },
    label: { fontSize: typography.fontSize.sm, color: colors.textPrimary },
    current: { color: colors.accent, fontWeight: typography.fontWeight.semibold },
    description: { fontSize: typography.fontSize.xxs, lineHeight: 16, color: colors.textSecondary },
    panelDescription: { marginTop: 2, fontSize: typography.fontSize.xs },
  });
