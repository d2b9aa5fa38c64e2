import Flame from "lucide-react-native/icons/flame";
import Star from "lucide-react-native/icons/star";
import { StyleSheet, type TextStyle, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { findExpression } from "./highlight";

const PLACES = [0, 1, 2, 3, 4];

interface StarsProps {
  n: number;
  size?: number;
  colors: ThemeColors;
}

/** How useful an expression is, out of five. */
export function Stars({ n, size = 13, colors }: StarsProps) {
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={`${n} / 5`} style={styles.row}>
      {PLACES.map((place) => (
        <Star
          key={place}
          size={size}
          color={place < n ? colors.warning : colors.border}
          fill={place < n ? colors.warning : "none"}
        />
      ))}
    </View>
  );
}

interface FreqBadgeProps {
  count: number;
  high: boolean;
  label?: string;
  colors: ThemeColors;
}

/** How often an expression is said. */
export function FreqBadge({ count, high, label, colors }: FreqBadgeProps) {
  if (high) {
    return (
      <View style={[styles.badge, { backgroundColor: colors.warningSubtle }]}>
        <Flame size={12} color={colors.warningText} />
        <Text size="xs" weight="semibold" color="warningText">
          {label ? `${label} ×${count}` : `×${count}`}
        </Text>
      </View>
    );
  }
  return count > 1 ? <Text size="xs" color="textTertiary">{`×${count}`}</Text> : null;
}

/** In both themes. */
const MARK = { borderRadius: 4, backgroundColor: "#FEF3C7", color: "#B45309" };

/** A line of dialogue, in its own style, in which its expression stands out. */
export function highlight(text: string, expression: string, style: TextStyle) {
  const pieces = findExpression(text, expression);
  if (!pieces) return text;
  const [before, found, after] = pieces;
  return (
    <>
      {before}
      <Text style={[style, MARK]}>{found}</Text>
      {after}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 2 },
  badge: {
    flexDirection: "row",
    alignItems: "center",
    gap: 3,
    paddingVertical: 2,
    paddingHorizontal: 7,
    borderRadius: radius.full,
  },
});
