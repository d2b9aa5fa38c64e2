/*
 * Draws the pressable top line of a foldable panel: an icon on a tinted tile, a title, perhaps a
 * word for the action, and a chevron. It keeps no state: the parent owns `expanded` and changes it
 * in `onPress`.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import type { ComponentType } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface FoldHeaderProps {
  icon: ComponentType<{ size: number; color: string }>;
  /**
   * Colours are given as keys and looked up at each render, so they follow the current theme.
   */
  iconColor: keyof ThemeColors;
  /** the ground of the icon */
  tile: keyof ThemeColors;
  title: string;
  /**
   * Tints title, action and chevron together. Left at "textPrimary", the chevron alone steps back
   * to "textSecondary"; with "danger", say, all three would be the same.
   */
  color?: keyof ThemeColors;
  /** what a press does, in words */
  action?: string;
  expanded: boolean;
  onPress: () => void;
  /**
   * Comes after the header's own style, so it wins where both set a value, such as `minHeight`.
   */
  style?: StyleProp<ViewStyle>;
}

/** The line that unfolds a panel. */
export function FoldHeader({
  icon: Icon,
  iconColor,
  tile,
  title,
  color = "textPrimary",
  action,
  expanded,
  onPress,
  style,
}: FoldHeaderProps) {
  const { colors } = useTheme();
  // Points to what a press will do: up to fold, down to unfold.
  const Chevron = expanded ? ChevronUp : ChevronDown;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded }}
      onPress={onPress}
      style={dimsWhenPressed([styles.header, style])}
    >
      <View style={[styles.tile, { backgroundColor: colors[tile] }]}>
        <Icon size={18} color={colors[iconColor]} />
      </View>
      <Text weight="semibold" color={color} style={{ flex: 1 }}>
        {title}
      </Text>
      {action ? (
        <Text size="sm" color={color}>
          {action}
        </Text>
      ) : null}
      <Chevron size={18} color={colors[color === "textPrimary" ? "textSecondary" : color]} />
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 52, flexDirection: "row", alignItems: "center", gap: spacing.sm },
  tile: { width: 32, height: 32, alignItems: "center", justifyContent: "center", borderRadius: radius.sm },
});
