/*
 * Draws the frame that carries the board's pages at the place it is given, and fades and grows it
 * in when it mounts. The outer view holds the place, the shadow and the motion; the inner one
 * clips the pages and is the one the caller can measure. A faint gradient lies beneath the
 * children. There is no motion for leaving: once the parent stops drawing it, it is gone at once.
 */
import { type ReactNode, type Ref, useEffect, useId } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Svg, { RadialGradient, Rect, Stop } from "react-native-svg";
import { radius } from "@/theme/tokens";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import type { ScreenRect } from "./projectorGeometry";
import type { SplitScreenStyles } from "./splitScreenStyles";

interface ProjectedScreenProps {
  /**
   * Lands on the inner view, whose `collapsable={false}` keeps Android from flattening it away and
   * leaving nothing to measure.
   */
  ref: Ref<View>;
  place: ScreenRect;
  styles: SplitScreenStyles;
  children: ReactNode;
}

/** The board itself, which unfolds as the light reaches it. */
export function ProjectedScreen({ ref, place, styles, children }: ProjectedScreenProps) {
  const unfolded = useAnimatedValue(0);
  useEffect(() => {
    const motion = timing(unfolded, { toValue: 1, duration: 350, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [unfolded]);
  // Size and opacity share one value, so they cannot drift apart: halfway, at 0.5, the scale is
  // 0.98.
  const scale = unfolded.interpolate({ inputRange: [0, 1], outputRange: [0.96, 1] });
  return (
    <Animated.View style={[frame.screen, place, { opacity: unfolded, transform: [{ scale }] }]}>
      <View ref={ref} collapsable={false} style={styles.frame}>
        <LitCorner width={place.width} height={place.height} />
        {children}
      </View>
    </Animated.View>
  );
}

/** The light comes from the lower right. */
function LitCorner({ width, height }: { width: number; height: number }) {
  // React's ids may hold punctuation that breaks a `url(#…)` reference, so just the word
  // characters stay.
  const id = useId().replace(/\W/g, "");
  return (
    <View aria-hidden style={frame.light}>
      <Svg width={width} height={height}>
        <RadialGradient
          id={id}
          cx={0}
          cy={0}
          r={1}
          gradientUnits="userSpaceOnUse"
          gradientTransform={`translate(${width} ${height}) scale(${1.1 * width} ${0.85 * height})`}
        >
          <Stop offset="0" stopColor="#A5B4FC" stopOpacity={0.08} />
          <Stop offset="0.62" stopColor="#A5B4FC" stopOpacity={0} />
        </RadialGradient>
        <Rect width={width} height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

const frame = StyleSheet.create({
  screen: { position: "absolute", borderRadius: radius.lg, boxShadow: "0 14px 17px rgba(0,0,0,0.45)" },
  light: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
});
