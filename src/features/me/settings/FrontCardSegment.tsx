import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

type FrontCard = "word" | "example";

interface FrontCardSegmentProps {
  value: FrontCard;
  onChange: (value: FrontCard) => void;
  t: Translator;
}

const OPTIONS = ["word", "example"] as const;

/** What stands in brackets becomes a smaller second line. */
function splitLabel(label: string): [main: string, note: string] {
  const bracket = label.search(/[(（]/);
  return bracket < 0 ? [label, ""] : [label.slice(0, bracket).trim(), label.slice(bracket).trim()];
}

/** What a review card shows first. */
export function FrontCardSegment({ value, onChange, t }: FrontCardSegmentProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View role="radiogroup" aria-label={t("settings_review_front_card")} style={styles.frame}>
      {OPTIONS.map((option) => {
        const isCurrent = option === value;
        const [main, note] = splitLabel(t(`settings_review_front_card_${option}`));
        return (
          <AnalyticsPressable
            key={option}
            accessibilityRole="radio"
            accessibilityState={{ checked: isCurrent, selected: isCurrent }}
            onPress={() => onChange(option)}
            style={dimsWhenPressed([styles.option, isCurrent && styles.current])}
          >
            <ControlText style={[styles.main, isCurrent && styles.currentText]}>{main}</ControlText>
            {note ? (
              <ControlText style={[styles.note, isCurrent && styles.currentText]}>{note}</ControlText>
            ) : null}
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    frame: {
      flexDirection: "row",
      padding: 4,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: 999,
      backgroundColor: colors.background,
    },
    option: {
      flex: 1,
      minHeight: 48,
      alignItems: "center",
      justifyContent: "center",
      paddingVertical: spacing.xs,
      paddingHorizontal: spacing.sm,
      borderRadius: 999,
    },
    current: { backgroundColor: colors.accent },
    main: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
      textAlign: "center",
    },
    note: { fontSize: typography.fontSize.xxs, color: colors.textSecondary, textAlign: "center" },
    currentText: { color: "#FFFFFF" },
  });
