import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { TutorFigure } from "./TutorFigure";

const SHRINK_MS = 320;

export type StandingTutor = Omit<Parameters<typeof TutorFigure>[0], "size">;

interface TutorInHeroProps extends StandingTutor {
  size: number;
  /** The tutor has stood large before, and steps back. */
  comesFromFront: boolean;
}

/** The tutor behind the edge of the conversation. It takes no touch and says nothing. */
export function TutorInHero({ size, comesFromFront, ...tutor }: TutorInHeroProps) {
  const reduceMotion = useReduceMotion();
  const away = useAnimatedValue(comesFromFront ? 1 : 0);
  useEffect(() => {
    const motion = timing(away, { toValue: 0, duration: reduceMotion ? 0 : SHRINK_MS, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [away, reduceMotion]);
  const scale = away.interpolate({ inputRange: [0, 1], outputRange: [1, 2.5] });
  const translateY = away.interpolate({ inputRange: [0, 1], outputRange: [0, size * 1.6] });
  return (
    <View style={[styles.place, { height: size * SHOWN }]}>
      <Animated.View style={{ transform: [{ translateY }, { scale }] }}>
        <TutorFigure {...tutor} size={size} />
      </Animated.View>
    </View>
  );
}

/** The rest stands behind the conversation. */
const SHOWN = 0.72;

const styles = StyleSheet.create({
  place: { position: "absolute", right: 0, bottom: 0, left: 0, alignItems: "center", pointerEvents: "none" },
});
