import { type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface StepSlideViewProps {
  /** How deep the step lies: a deeper one comes from the right, a shallower one from the left. */
  stepIndex: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const SHARE_OF_WINDOW = 0.3;

/** Brings each step of a screen into its place. */
export function StepSlideView({ stepIndex, style, children }: StepSlideViewProps) {
  const reduceMotion = useReduceMotion();
  const { width } = useWindowSize();
  const [distance] = useState(width * SHARE_OF_WINDOW);
  const offset = useAnimatedValue(0);
  const lastIndex = useRef(stepIndex);

  useLayoutEffect(() => {
    const isForward = stepIndex >= lastIndex.current;
    lastIndex.current = stepIndex;
    offset.setValue(reduceMotion ? 0 : isForward ? distance : -distance);
    const motion = timing(offset, { toValue: 0, duration: reduceMotion ? 0 : 240, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [stepIndex, distance, offset, reduceMotion]);

  return (
    <View style={styles.window}>
      <Animated.View style={[styles.step, style, { transform: [{ translateX: offset }] }]}>
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1, overflow: "hidden" }, step: { flex: 1 } });
