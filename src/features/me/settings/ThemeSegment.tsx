import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { type ThemeMode, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface ThemeSegmentProps {
  value: ThemeMode | undefined;
  onChange: (theme: ThemeMode) => void;
  t: Translator;
}

const THEMES = ["light", "dark", "system"] as const;

export function ThemeSegment({ value, onChange, t }: ThemeSegmentProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View role="radiogroup" aria-label={t("settings_appearance")} style={styles.track}>
      {THEMES.map((theme) => {
        const isCurrent = theme === value;
        return (
          <AnalyticsPressable
            key={theme}
            accessibilityRole="radio"
            accessibilityState={{ checked: isCurrent }}
            onPress={() => onChange(theme)}
            style={dimsWhenPressed([styles.option, isCurrent && styles.raised])}
          >
            <ControlText style={[styles.label, isCurrent && styles.currentLabel]}>
              {t(`settings_theme_${theme}`)}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    track: {
      flexDirection: "row",
      gap: 4,
      padding: 4,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.background,
    },
    option: {
      flex: 1,
      minHeight: 44,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: 4,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: "transparent",
      borderRadius: radius.md,
      borderCurve: "continuous",
    },
    raised: {
      borderColor: colors.border,
      backgroundColor: colors.surface,
      shadowColor: "#000000",
      shadowOffset: { width: 0, height: 1 },
      shadowOpacity: 0.1,
      shadowRadius: 3,
      elevation: 2,
    },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
      textAlign: "center",
    },
    currentLabel: { fontWeight: typography.fontWeight.bold, color: colors.accentDark },
  });
