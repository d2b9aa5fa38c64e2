/*
 * Draws a strip of equally wide choices and marks the chosen one. It keeps no state: the caller
 * passes the value in, a tap reports the tapped option's value, and the mark moves only when the
 * caller passes that value back.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface SegmentedProps<Value extends string> {
  /**
   * The values double as React keys, so no two options may share one.
   */
  options: { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
  /** Of the strip, of the part that is chosen, and of its label. */
  look?: Record<"track" | "fill" | "ink", keyof ThemeColors>;
}

/**
 * Both the height of a segment and the extra touch area are derived from this, so the two stay in
 * step when it changes.
 */
const HEIGHT = 34;

/** A few choices side by side. */
export function Segmented<Value extends string>({
  options,
  value,
  onChange,
  look = { track: "controlFill", fill: "accent", ink: "onAccent" },
}: SegmentedProps<Value>) {
  const { colors } = useTheme();
  const chosen = { backgroundColor: colors[look.fill] };
  return (
    <View style={[styles.strip, { backgroundColor: colors[look.track] }]}>
      {options.map((option) => {
        // When no option equals the value, none is marked. Tapping the chosen option still calls
        // onChange.
        const selected = option.value === value;
        // The touch area grows only upwards and downwards. With slop at the sides it would reach
        // into the neighbouring segments.
        return (
          <AnalyticsPressable
            key={option.value}
            accessibilityRole="button"
            accessibilityState={{ selected }}
            hitSlop={{ ...hitSlopForSize(HEIGHT), left: 0, right: 0 }}
            onPress={() => onChange(option.value)}
            style={dimsWhenPressed([styles.segment, selected && chosen])}
          >
            <ControlText
              numberOfLines={1}
              style={[styles.label, { color: colors[selected ? look.ink : "textSecondary"] }]}
            >
              {option.label}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: "row", padding: 3, borderRadius: radius.md, borderCurve: "continuous" },
  segment: {
    flex: 1,
    minHeight: HEIGHT,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 4,
    borderRadius: radius.sm + 1,
    borderCurve: "continuous",
  },
  label: { fontSize: typography.fontSize.xs + 1, fontWeight: typography.fontWeight.semibold },
});
