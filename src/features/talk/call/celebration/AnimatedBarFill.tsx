import { useEffect } from "react";
import { Animated, Easing, type StyleProp, type ViewStyle } from "react-native";
import { layoutTiming, useAnimatedValue } from "@/ui/motion";

interface AnimatedBarFillProps {
  /** from 0 to 100 */
  pct: number;
  animate: boolean;
  style: StyleProp<ViewStyle>;
}

const FILL = { duration: 700, easing: Easing.out(Easing.back(1.2)) };

/** What a bar has been filled to; it shoots past its mark a little. */
export function AnimatedBarFill({ pct, animate, style }: AnimatedBarFillProps) {
  const filled = useAnimatedValue(pct);
  useEffect(() => {
    if (!animate) return filled.setValue(pct);
    const motion = layoutTiming(filled, { toValue: pct, ...FILL });
    motion.start();
    return () => motion.stop();
  }, [pct, animate, filled]);
  const width = filled.interpolate({
    inputRange: [0, 100],
    outputRange: ["0%", "100%"],
    extrapolate: "clamp",
  });
  return <Animated.View style={[style, { width }]} />;
}
