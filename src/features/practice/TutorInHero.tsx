import { Image } from "expo-image";
import { useEffect } from "react";
import { Animated, type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

const SHRINK_MS = 320;

interface TutorInHeroProps {
  figure: ImageSourcePropType | null;
  size: number;
  /** The tutor has stood large before, and steps back. */
  comesFromFront: boolean;
}

/** The tutor behind the edge of the conversation. Only a picture: it takes no touch and says nothing. */
export function TutorInHero({ figure, size, comesFromFront }: TutorInHeroProps) {
  const reduceMotion = useReduceMotion();
  const away = useAnimatedValue(comesFromFront ? 1 : 0);
  useEffect(() => {
    const motion = timing(away, { toValue: 0, duration: reduceMotion ? 0 : SHRINK_MS, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [away, reduceMotion]);
  if (!figure) return null;
  const scale = away.interpolate({ inputRange: [0, 1], outputRange: [1, 2.5] });
  const translateY = away.interpolate({ inputRange: [0, 1], outputRange: [0, size * 1.6] });
  return (
    <View aria-hidden style={[styles.place, { height: size * SHOWN }]}>
      <Animated.View style={{ transform: [{ translateY }, { scale }] }}>
        <Image source={figure as number} contentFit="contain" style={{ width: size, height: size }} />
      </Animated.View>
    </View>
  );
}

/** The rest stands behind the conversation. */
const SHOWN = 0.72;

const styles = StyleSheet.create({
  place: { position: "absolute", right: 0, bottom: 0, left: 0, alignItems: "center", pointerEvents: "none" },
});
