import type { ReactNode } from "react";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { AnalyticsPressable, type AnalyticsPressableProps } from "@/analytics/AnalyticsPressable";
import { endLongPressWithoutTap } from "@/platform/touch/longPress";
import { type HapticTone, haptic } from "@/theme/haptics";
import { useReduceMotion } from "@/theme/reduceMotion";
import { spring, timing, useAnimatedValue } from "@/ui/motion";

interface PressableScaleProps extends Omit<AnalyticsPressableProps, "style" | "children"> {
  /** The layout box, which keeps its size. */
  style?: StyleProp<ViewStyle>;
  /** The look of the card, which shrinks while it is pressed. */
  containerStyle?: StyleProp<ViewStyle>;
  scaleTo?: number;
  haptic?: HapticTone | "none";
  children?: ReactNode;
}

/** A card that can be tapped: it shrinks and dims while pressed and springs back. */
export function PressableScale({
  style,
  containerStyle,
  scaleTo = 0.97,
  haptic: tone = "none",
  onPress,
  onLongPress,
  onPressIn,
  onPressOut,
  disabled = false,
  children,
  ...pressable
}: PressableScaleProps) {
  const reduceMotion = useReduceMotion();
  const scale = useAnimatedValue(1);
  const opacity = useAnimatedValue(1);
  const { borderRadius } = StyleSheet.flatten(containerStyle) ?? {};

  return (
    <AnalyticsPressable
      {...pressable}
      disabled={disabled}
      // The focus is drawn about the touch area, in the shape of the card.
      style={[{ borderRadius }, style]}
      onPressIn={(event) => {
        if (!reduceMotion) {
          timing(scale, { toValue: scaleTo, duration: 90 }).start();
          timing(opacity, { toValue: 0.85, duration: 90 }).start();
        }
        onPressIn?.(event);
      }}
      onPressOut={(event) => {
        if (!reduceMotion) {
          spring(scale, { toValue: 1, friction: 5, tension: 45 }).start();
          timing(opacity, { toValue: 1, duration: 160 }).start();
        }
        onPressOut?.(event);
      }}
      onLongPress={
        onLongPress &&
        ((event) => {
          endLongPressWithoutTap();
          onLongPress(event);
        })
      }
      onPress={(event) => {
        if (tone !== "none") haptic(tone);
        onPress?.(event);
      }}
    >
      <Animated.View style={[containerStyle, { opacity, transform: [{ scale }] }]}>{children}</Animated.View>
    </AnalyticsPressable>
  );
}
