/*
 * Paints two layers that cross-fade behind the dock's controls: a themed surface and a radial glow
 * at the bottom edge. A single animated value drives both, so as one fades in the other fades out.
 * In plain mode the surface ignores that value and stays solid.
 */
import { useEffect, useId } from "react";
import { Animated, StyleSheet } from "react-native";
import Svg, { RadialGradient, Rect, Stop } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { timing, useAnimatedValue } from "@/ui/motion";

const HEIGHT = 240;

/** What lies behind the dock: a plain surface, or light that rises while the learner talks. */
export function DockGround({ glows, isPlain }: { glows: boolean; isPlain: boolean }) {
  const { colors } = useTheme();
  const glow = useAnimatedValue(0);
  // Ties the Rect's fill to this gradient, so two mounted grounds don't share an id.
  const id = useId();
  // The cleanup stops the running fade before the next begins, so quick changes of glows never
  // leave two motions driving one value.
  useEffect(() => {
    const motion = timing(glow, { toValue: glows ? 1 : 0, duration: glows ? 240 : 200 });
    motion.start();
    return () => motion.stop();
  }, [glow, glows]);

  const surface = { backgroundColor: colors.surface, borderTopColor: colors.border };
  // Mirrors glow: at 0.25 the surface stands at 0.75.
  const opacity = glow.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return (
    <>
      <Animated.View style={[styles.surface, surface, !isPlain && { opacity }]} />
      <Animated.View style={[styles.glow, { opacity: glow }]}>
        <Svg width="100%" height="100%">
          <RadialGradient id={id} cx="50%" cy="100%" r="70%">
            <Stop offset="0" stopColor={colors.accent} stopOpacity={0.52} />
            <Stop offset="0.45" stopColor={colors.accent} stopOpacity={0.28} />
            <Stop offset="0.75" stopColor={colors.accent} stopOpacity={0.1} />
            <Stop offset="1" stopColor={colors.accent} stopOpacity={0} />
          </RadialGradient>
          <Rect width="100%" height="100%" fill={`url(#${id})`} />
        </Svg>
      </Animated.View>
    </>
  );
}

/**
 * The glow is 140% wide and starts at -20%, so it overhangs both sides equally and stays centred.
 */
const styles = StyleSheet.create({
  surface: {
    ...StyleSheet.absoluteFill,
    borderTopWidth: StyleSheet.hairlineWidth,
    pointerEvents: "none",
  },
  glow: {
    position: "absolute",
    bottom: 0,
    left: "-20%",
    width: "140%",
    height: HEIGHT,
    pointerEvents: "none",
  },
});
