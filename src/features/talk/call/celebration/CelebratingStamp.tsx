import type { ReactNode } from "react";
import { Animated, Easing } from "react-native";
import { spring, timing, useAnimatedValue } from "@/ui/motion";
import { Ring } from "./Ring";
import { usePlayOnce } from "./usePlayOnce";

interface CelebratingStampProps {
  token: number;
  animate: boolean;
  rippleColor: string;
  children: ReactNode;
}

/** A stamp that comes down on the page with each new token. */
export function CelebratingStamp({ token, animate, rippleColor, children }: CelebratingStampProps) {
  const scale = useAnimatedValue(1);
  const near = useAnimatedValue(1);
  const far = useAnimatedValue(1);
  usePlayOnce(token, () => {
    if (!animate) return null;
    scale.setValue(2.4);
    near.setValue(0);
    far.setValue(0);
    const spread = (ring: Animated.Value, delay: number, duration: number) =>
      Animated.sequence([Animated.delay(delay), timing(ring, { toValue: 1, duration })]);
    return Animated.parallel([
      Animated.sequence([
        timing(scale, { toValue: 0.88, duration: 300, easing: Easing.in(Easing.quad) }),
        spring(scale, { toValue: 1, tension: 160, friction: 4 }),
      ]),
      spread(near, 260, 650),
      spread(far, 420, 800),
    ]);
  });
  return (
    <Animated.View>
      <Ring progress={near} from={0.8} to={2.4} strength={0.8} color={rippleColor} />
      <Ring progress={far} from={0.8} to={3.4} strength={0.8} color={rippleColor} />
      <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>
    </Animated.View>
  );
}
