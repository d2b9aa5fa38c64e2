import { type ReactNode, useEffect } from "react";
import { Animated, type StyleProp, type ViewStyle } from "react-native";
import { type LoopMotion, type LoopTiming, loopEasings, type Stops } from "./loopMotion";
import { timing, useAnimatedValue } from "./motion";

interface LoopProps extends LoopTiming {
  motion: LoopMotion;
  /** Runs a single time, and stays at its end. */
  once?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Repeats a motion for as long as it is mounted, also while the app is busy. */
export function Loop({
  duration,
  delay = 0,
  easing = "linear",
  motion,
  once = false,
  style,
  children,
}: LoopProps) {
  const progress = useAnimatedValue(0);
  useEffect(() => {
    const turn = timing(progress, {
      toValue: 1,
      duration,
      easing: loopEasings[easing],
      isInteraction: false,
    });
    const whole = delay ? Animated.sequence([Animated.delay(delay), turn]) : turn;
    const loop = once ? whole : Animated.loop(whole);
    loop.start();
    return () => loop.stop();
  }, [progress, duration, delay, easing, once]);

  const follow = (stops: Stops) =>
    progress.interpolate({
      inputRange: stops.map(([at]) => at),
      outputRange: stops.map(([, value]) => value),
    });
  const { opacity, translateX, translateY, scale, rotate } = motion;
  return (
    <Animated.View
      style={[
        style,
        opacity && { opacity: follow(opacity) },
        {
          transform: [
            ...(translateX ? [{ translateX: follow(translateX) }] : []),
            ...(translateY ? [{ translateY: follow(translateY) }] : []),
            ...(scale ? [{ scale: follow(scale) }] : []),
            ...(rotate
              ? [
                  {
                    rotate: progress.interpolate({
                      inputRange: rotate.map(([at]) => at),
                      outputRange: rotate.map(([, degrees]) => `${degrees}deg`),
                    }),
                  },
                ]
              : []),
          ],
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}
