import { type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";

interface SkeletonProps {
  width?: DimensionValue;
  height?: number;
  borderRadius?: number;
  /** In a picture that is to be there at once, nothing moves. */
  isStill?: boolean;
  style?: StyleProp<ViewStyle>;
}

const sweep: LoopMotion = {
  translateX: [
    [0, -150],
    [1, 300],
  ],
};

/** Stands where a piece of content is loading, in its shape. */
export function Skeleton({
  width = "100%",
  height = 16,
  borderRadius = 8,
  isStill = false,
  style,
}: SkeletonProps) {
  const { colors, isDark } = useTheme();
  const light = isDark ? "rgba(255, 255, 255, 0.08)" : "rgba(255, 255, 255, 0.45)";
  return (
    <View
      aria-hidden
      style={[{ width, height, borderRadius, backgroundColor: colors.border, overflow: "hidden" }, style]}
    >
      {isStill ? null : (
        <Loop
          duration={1500}
          easing="easeInOut"
          motion={sweep}
          style={[styles.band, { backgroundColor: light }]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ band: { width: "40%", height: "100%" } });
