/*
 * A bordered button, 52 wide, that shows an icon and no text. It sets no height, so it relies on a
 * row that stretches its children.
 */
import type { LucideIcon } from "lucide-react-native";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface SideButtonProps {
  icon: LucideIcon;
  /**
   * Not drawn anywhere: it is the name that a screen reader gives the button.
   */
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

/** As high as the block that it stands beside. */
export function SideButton({ icon: Icon, label, disabled = false, onPress }: SideButtonProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The disabled flag is used three times: to block the press, to tell assistive technology, and
  // to lower the opacity to 0.45.
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed([styles.button, disabled && styles.disabled])}
    >
      <Icon size={20} color={colors.textPrimary} />
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    button: {
      width: 52,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    disabled: { opacity: 0.45 },
  });
