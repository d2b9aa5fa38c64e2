import { type ReactNode, useState } from "react";
import { Animated, PanResponder, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { spring, useAnimatedValue } from "@/ui/motion";
import { useLatest } from "@/ui/useLatest";
import { dimsWhenPressed } from "./dimsWhenPressed";

export interface SwipeAction {
  label: string;
  color: string;
  icon: ReactNode;
  onPress: () => void;
}

interface SwipeRowProps {
  /** What lies behind the line's right end; without any it is a plain line. */
  actions: SwipeAction[];
  /** of each button */
  actionWidth?: number;
  actionHeight?: number;
  style?: StyleProp<ViewStyle>;
  /** The line needs a background, or the actions would show through. */
  children: ReactNode;
}

const GAP = 8;
/** So far the line has to be drawn to stay open. */
const FAR_ENOUGH = 36;
/** A finger that goes less aside, or more up or down, wants to scroll. */
const SLACK = 8;

/**
 * A line with actions that a swipe to the left reveals. The focus of the keyboard opens it as well, and so does a
 * mouse that rests on it.
 */
export function SwipeRow({ actions, actionWidth = 50, actionHeight = 40, style, children }: SwipeRowProps) {
  const width = actions.length * (actionWidth + GAP);
  const shift = useAnimatedValue(0);
  const latestWidth = useLatest(width);
  const [swipe] = useState(() => {
    let rest = 0;
    const settle = (open: boolean) => {
      rest = open ? -latestWidth.current : 0;
      spring(shift, { toValue: rest, bounciness: 0, speed: 20 }).start();
    };
    const responder = PanResponder.create({
      onMoveShouldSetPanResponder: (_event, { dx, dy }) =>
        latestWidth.current > 0 && Math.abs(dx) > SLACK && Math.abs(dx) > 1.5 * Math.abs(dy),
      onPanResponderTerminationRequest: () => false,
      onPanResponderMove: (_event, { dx }) =>
        shift.setValue(Math.min(0, Math.max(-latestWidth.current, rest + dx))),
      onPanResponderRelease: (_event, { dx }) => settle(rest === 0 ? dx < -FAR_ENOUGH : dx < FAR_ENOUGH),
      onPanResponderTerminate: () => settle(rest !== 0),
    });
    return { settle, handlers: responder.panHandlers };
  });

  if (actions.length === 0) return <View style={style}>{children}</View>;
  return (
    <View
      style={[styles.row, style]}
      onPointerEnter={({ nativeEvent }) => nativeEvent.pointerType === "mouse" && swipe.settle(true)}
      onPointerLeave={({ nativeEvent }) => nativeEvent.pointerType === "mouse" && swipe.settle(false)}
      {...swipe.handlers}
    >
      <View style={[styles.actions, { width }]}>
        {actions.map(({ label, color, icon, onPress }) => (
          <AnalyticsPressable
            key={label}
            accessibilityRole="button"
            accessibilityLabel={label}
            onFocus={() => swipe.settle(true)}
            onBlur={() => swipe.settle(false)}
            onPress={() => {
              swipe.settle(false);
              onPress();
            }}
            style={dimsWhenPressed([
              styles.action,
              { width: actionWidth, height: actionHeight, backgroundColor: color },
            ])}
          >
            {icon}
          </AnalyticsPressable>
        ))}
      </View>
      <Animated.View style={{ transform: [{ translateX: shift }] }}>{children}</Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Browsers leave what goes aside to the line.
  row: { overflow: "hidden", ...({ touchAction: "pan-y" } as ViewStyle) },
  actions: {
    position: "absolute",
    top: 0,
    right: 0,
    bottom: 0,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: GAP,
  },
  action: { alignItems: "center", justifyContent: "center", borderRadius: 12 },
});
