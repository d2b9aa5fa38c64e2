import { Animated, Easing, type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from "react-native";
import { Text } from "@/ui/controls/Text";
import { easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import { Ring } from "./Ring";
import { usePlayOnce } from "./usePlayOnce";

interface CelebratingPointDotProps {
  done: boolean;
  animate: boolean;
  /** The dot pops with a ripple; 0 never does. */
  popToken: number;
  /** All dots of a lesson pulse with the same one, as a wave. */
  pulseToken: number;
  /** its place in the lesson, from 0 */
  index: number;
  style: StyleProp<ViewStyle>;
  checkStyle: StyleProp<TextStyle>;
  rippleColor: string;
}

const PULSE_STEP_MS = 70;

/** The mark of a key point, which is glad when the point is mastered. */
export function CelebratingPointDot({
  done,
  animate,
  popToken,
  pulseToken,
  index,
  style,
  checkStyle,
  rippleColor,
}: CelebratingPointDotProps) {
  const scale = useAnimatedValue(1);
  const ripple = useAnimatedValue(0);
  const settle = () => spring(scale, { toValue: 1, tension: 200, friction: 4 });

  usePlayOnce(
    popToken,
    () => {
      if (!animate || popToken === 0) return null;
      scale.setValue(0.2);
      ripple.setValue(0);
      return Animated.parallel(
        [
          Animated.sequence([timing(scale, { toValue: 1.4, duration: 180, easing: easeOut }), settle()]),
          timing(ripple, { toValue: 1, duration: 650, easing: Easing.out(Easing.quad) }),
        ],
        // The pulse of a finished lesson takes over the dot, and the ripple would stand still half-way.
        { stopTogether: false },
      );
    },
    0,
  );
  usePlayOnce(pulseToken, () =>
    animate
      ? Animated.sequence([
          Animated.delay(index * PULSE_STEP_MS),
          timing(scale, { toValue: 1.3, duration: 150 }),
          settle(),
        ])
      : null,
  );

  return (
    <Animated.View>
      <Ring progress={ripple} from={0.6} to={2.6} strength={0.9} color={rippleColor} />
      <Animated.View style={[styles.dot, style, { transform: [{ scale }] }]}>
        {done && <Text style={checkStyle}>✓</Text>}
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ dot: { alignItems: "center", justifyContent: "center" } });
