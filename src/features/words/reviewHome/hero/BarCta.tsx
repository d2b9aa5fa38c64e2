import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { PRIMARY_BAR, PRIMARY_BAR_DISABLED_SHADOW, PRIMARY_BAR_TEXT } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";

interface BarCtaProps {
  label: string;
  disabled: boolean;
  busy: boolean;
  onPress?: () => void;
}

/** The one thing to do now. */
export function BarCta({ label, disabled, busy, onPress }: BarCtaProps) {
  const styles = useThemedStyles(createStyles);
  const takesPresses = !disabled && !busy && onPress !== undefined;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled, busy }}
      disabled={!takesPresses}
      onPress={onPress}
      style={dimsWhenPressed([styles.bar, disabled && styles.disabled], 0.85)}
    >
      {busy ? <Spinner color="textInverse" /> : <ControlText style={styles.label}>{label}</ControlText>}
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { ...PRIMARY_BAR, backgroundColor: colors.textPrimary },
    disabled: { ...PRIMARY_BAR_DISABLED_SHADOW, backgroundColor: colors.textSecondary },
    label: { ...PRIMARY_BAR_TEXT, color: colors.textInverse, textAlign: "center" },
  });
