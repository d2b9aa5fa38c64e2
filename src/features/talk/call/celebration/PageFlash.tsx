import { useEffect, useEffectEvent, useRef } from "react";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { timing, useAnimatedValue } from "@/ui/motion";

const IN_MS = 300;
const HOLD_MS = 800;
const OUT_MS = 300;

interface PageFlashProps {
  token: number;
  /** Without it the light is on at once, and at once gone. */
  animate: boolean;
  style: StyleProp<ViewStyle>;
}

/** Lights up the page below for a moment with each new token. */
export function PageFlash({ token, animate, style }: PageFlashProps) {
  const opacity = useAnimatedValue(0);
  const last = useRef(token);
  const flash = useEffectEvent(() => {
    if (last.current === token) return undefined;
    last.current = token;
    const fade = (toValue: number, duration: number) =>
      timing(opacity, { toValue, duration: animate ? duration : 0 });
    const hold = animate ? HOLD_MS : IN_MS + HOLD_MS + OUT_MS;
    return Animated.sequence([fade(1, IN_MS), Animated.delay(hold), fade(0, OUT_MS)]);
  });
  useEffect(() => {
    const motion = flash();
    motion?.start();
    return () => {
      motion?.stop();
      opacity.setValue(0);
    };
  }, [token, animate, opacity]);
  return <Animated.View style={[StyleSheet.absoluteFill, style, { opacity, pointerEvents: "none" }]} />;
}
