/*
 * Gives a pressable the look of a card that turns grey while it is pressed. The caller's props are
 * spread after the button role and can override it. style is taken out beforehand and put last in
 * the list, so it refines the card's look instead of replacing it.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { AnalyticsPressable, type AnalyticsPressableProps } from "@/analytics/AnalyticsPressable";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";

interface PressableCardProps extends AnalyticsPressableProps {
  style?: StyleProp<ViewStyle>;
}

/** A card that opens what it tells of. */
export function PressableCard({ style, ...pressable }: PressableCardProps) {
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      {...pressable}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: pressed ? colors.gray100 : colors.surface },
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  card: { padding: spacing.md, borderRadius: radius.lg, borderCurve: "continuous" },
});
