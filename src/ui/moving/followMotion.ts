import type { Animated, ViewStyle } from "react-native";
import { type LoopMotion, PERSPECTIVE, type Stops } from "./loopMotion";

/** The style of an `Animated.View` that moves while `progress` goes from 0 to 1. */
export function followMotion(
  progress: Animated.Value,
  {
    opacity,
    translateX,
    translateY,
    scale,
    rotate,
    scaleY,
    turn,
  }: LoopMotion & { scaleY?: Stops; turn?: Stops },
): Animated.WithAnimatedObject<ViewStyle> {
  const follow = <Value extends string | number>(stops: Stops, write: (value: number) => Value) =>
    progress.interpolate({
      inputRange: stops.map(([at]) => at),
      outputRange: stops.map(([, value]) => write(value)) as number[] | string[],
      extrapolate: "clamp",
    });
  const plain = (value: number) => value;
  const inDegrees = (degrees: number) => `${degrees.toFixed(1)}deg`;
  return {
    ...(opacity && { opacity: follow(opacity, plain) }),
    transform: [
      ...(translateX ? [{ translateX: follow(translateX, plain) }] : []),
      ...(translateY ? [{ translateY: follow(translateY, plain) }] : []),
      ...(scale ? [{ scale: follow(scale, plain) }] : []),
      ...(rotate ? [{ rotate: follow(rotate, inDegrees) }] : []),
      ...(turn ? [{ perspective: PERSPECTIVE }, { rotateY: follow(turn, inDegrees) }] : []),
      ...(scaleY ? [{ scaleY: follow(scaleY, plain) }] : []),
    ],
  };
}
