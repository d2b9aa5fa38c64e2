/*
 * Turns a chevron to follow `open`: the flag drives an animated value between 0 and 1, which is
 * mapped to an angle.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import { useEffect } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { timing, useAnimatedValue } from "@/ui/motion";

/** Turns over when its row opens. */
export function AnimatedChevron({ open }: { open: boolean }) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  // Starts at the state given on mount, so a row mounted open is not seen turning.
  const turn = useAnimatedValue(open ? 1 : 0);
  useEffect(() => {
    const motion = timing(turn, { toValue: open ? 1 : 0, duration: reduceMotion ? 0 : 180 });
    motion.start();
    // A quick second tap stops the turn under way before another begins.
    return () => motion.stop();
  }, [turn, open, reduceMotion]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "180deg"] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <ChevronDown size={14} color={colors.textTertiary} />
    </Animated.View>
  );
}
