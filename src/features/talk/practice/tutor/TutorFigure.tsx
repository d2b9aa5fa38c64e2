import { Image } from "expo-image";
import { useEffect, useEffectEvent } from "react";
import { Animated, type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "@/ui/motion";
import type { TutorPoses } from "./tutorPoses";

const CHANGE_MS = 160;
/** How long the mouth is open, shut, open … */
const SYLLABLES_MS = [130, 90, 170, 110, 100, 80, 150, 140];

interface TutorFigureProps {
  poses: TutorPoses;
  pose: keyof TutorPoses;
  size: number;
  /** Whether the tutor can be heard at this moment. */
  isHeard: () => boolean;
}

/** The tutor listens, thinks and talks along. Only a picture. */
export function TutorFigure({ poses, pose, size, isHeard }: TutorFigureProps) {
  const isTalking = pose === "talking";
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Still source={poses.resting} isShown={pose === "resting" || isTalking} />
      <OpenMouth source={poses.talking} isTalking={isTalking} isHeard={isHeard} />
      {(["listening", "thinking", "happy"] as const).map((one) => (
        <Still key={one} source={poses[one]} isShown={one === pose} />
      ))}
    </View>
  );
}

function Still({ source, isShown }: { source: ImageSourcePropType; isShown: boolean }) {
  const opacity = useAnimatedValue(isShown ? 1 : 0);
  useEffect(() => {
    const motion = timing(opacity, { toValue: isShown ? 1 : 0, duration: CHANGE_MS });
    motion.start();
    return () => motion.stop();
  }, [opacity, isShown]);
  return <Picture source={source} opacity={opacity} />;
}

interface OpenMouthProps extends Pick<TutorFigureProps, "isHeard"> {
  source: ImageSourcePropType;
  isTalking: boolean;
}

function OpenMouth({ source, isTalking, isHeard }: OpenMouthProps) {
  const opacity = useAnimatedValue(0);
  const reduceMotion = useReduceMotion();
  const hears = useEffectEvent(isHeard);
  const moves = isTalking && !reduceMotion;
  useEffect(() => {
    if (!moves) return;
    let timer: ReturnType<typeof setTimeout>;
    const move = (syllable: number) => {
      opacity.setValue(syllable % 2 === 0 && hears() ? 1 : 0);
      timer = setTimeout(move, SYLLABLES_MS[syllable % SYLLABLES_MS.length], syllable + 1);
    };
    move(0);
    return () => {
      clearTimeout(timer);
      opacity.setValue(0);
    };
  }, [opacity, moves]);
  return <Picture source={source} opacity={opacity} />;
}

const Picture = ({ source, opacity }: { source: ImageSourcePropType; opacity: Animated.Value }) => (
  <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>
    <Image source={source as number} contentFit="contain" style={StyleSheet.absoluteFill} />
  </Animated.View>
);
