import { Animated, StyleSheet } from "react-native";
import { radius } from "@/theme/tokens";

interface RingProps {
  /** from 0 to 1; at both ends nothing is seen */
  progress: Animated.Value;
  /** its size against that of its parent */
  from: number;
  to: number;
  strength: number;
  color: string;
}

/** Spreads from what it surrounds. */
export function Ring({ progress, from, to, strength, color }: RingProps) {
  const opacity = progress.interpolate({ inputRange: [0, 0.05, 1], outputRange: [0, strength, 0] });
  const scale = progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  return <Animated.View style={[styles.ring, { borderColor: color, opacity, transform: [{ scale }] }]} />;
}

const styles = StyleSheet.create({
  ring: { ...StyleSheet.absoluteFill, borderWidth: 2, borderRadius: radius.full, pointerEvents: "none" },
});
