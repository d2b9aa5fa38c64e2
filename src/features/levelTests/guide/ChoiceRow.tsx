import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { RoundMark } from "@/ui/controls/RoundMark";

interface ChoiceRowProps {
  label: string;
  isChosen: boolean;
  /** It holds, and nobody can change that here. */
  isFixed?: boolean;
  /** A line above it parts it from the one before. */
  isParted?: boolean;
  /** Beside the label: what is special about it. */
  tags?: ReactNode;
  /** Under the label. */
  children?: ReactNode;
  onPress: () => void;
}

/** One of several choices that need a whole line each. */
export function ChoiceRow({
  label,
  isChosen,
  isFixed = false,
  isParted = false,
  tags,
  children,
  onPress,
}: ChoiceRowProps) {
  const { colors } = useTheme();
  const parted = isParted && { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border };
  return (
    <AnalyticsPressable
      accessibilityRole="radio"
      accessibilityState={{ checked: isChosen, disabled: isFixed }}
      disabled={isFixed}
      onPress={onPress}
      style={dimsWhenPressed([styles.row, parted])}
    >
      <RoundMark isChosen={isChosen} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <ControlText style={[styles.label, { color: colors.textPrimary }, isChosen && styles.chosen]}>
            {label}
          </ControlText>
          {tags}
        </View>
        {children}
      </View>
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: spacing.sm },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: spacing.sm, rowGap: 4 },
  label: { flexShrink: 1, fontSize: 15, lineHeight: 21 },
  chosen: { fontWeight: typography.fontWeight.semibold },
});
