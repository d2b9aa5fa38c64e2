/*
 * Renders a day count that, when animated, starts one day lower, turns edge-on, swaps the number
 * while it can't be seen and turns back as it springs to size. The end callback of the first half
 * starts the second; without animation the count simply stands there. `place` exposes the view, so
 * that a parent can find the number on screen.
 */
import { type RefObject, useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, type TextStyle, type View } from "react-native";
import { Text } from "@/ui/controls/Text";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface FlippingDaysProps {
  days: number;
  animate: boolean;
  delay: number;
  place: RefObject<View | null>;
  style: StyleProp<TextStyle>;
}

/** Yesterday's number turns over, and today's is on its back. */
export function FlippingDays({ days, animate, delay, place, style }: FlippingDaysProps) {
  const [shown, setShown] = useState(animate ? Math.max(0, days - 1) : days);
  const turn = useAnimatedValue(0);
  const growth = useAnimatedValue(1);

  useEffect(() => {
    if (!animate) return;
    const away = timing(turn, { toValue: 1, duration: 140, delay, easing: Easing.in(Easing.quad) });
    const back = Animated.parallel([
      timing(turn, { toValue: 0, duration: 220, easing: easeOut }),
      timing(growth, { toValue: 1, duration: 500, easing: easeOut }),
    ]);
    // A stopped turn reports `finished` as false, so the cleanup can't swap the number or start
    // the second half.
    away.start(({ finished }) => {
      if (!finished) return;
      setShown(days);
      growth.setValue(0);
      back.start();
    });
    return () => {
      away.stop();
      back.stop();
    };
  }, [animate, days, delay, turn, growth]);

  const rotateX = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "90deg"] });
  // Set to 0 at the swap, the number comes back at 1.6 times its size, dips to 0.9 halfway and
  // settles at 1.
  const scale = growth.interpolate({ inputRange: [0, 0.5, 1], outputRange: [1.6, 0.9, 1] });
  return (
    <Animated.View ref={place} style={{ transform: [{ perspective: 600 }, { rotateX }, { scale }] }}>
      <Text style={style}>{shown}</Text>
    </Animated.View>
  );
}
