import { useImperativeHandle } from "react";
import { Animated } from "react-native";
import { useAnimatedValue } from "@/ui/motion";
import type { DimmableProps } from "./dimming";

/** Shines as strongly as it is told, many times a second. */
export function Dimmable({ ref, style, children }: DimmableProps) {
  const opacity = useAnimatedValue(0);
  useImperativeHandle(ref, () => ({ shine: (strength) => opacity.setValue(strength) }), [opacity]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}
