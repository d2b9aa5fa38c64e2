import { useState } from "react";
import { Animated, Easing, type NativeScrollEvent, type NativeSyntheticEvent, Platform } from "react-native";

/** The browser has no driver to hand an animation to, and asking for one logs a warning. */
const useNativeDriver = Platform.OS !== "web";

type Driven<Config> = Omit<Config, "useNativeDriver">;

/** `Animated.timing` on the animation thread: for opacity and transforms. */
export function timing(value: Animated.Value, config: Driven<Animated.TimingAnimationConfig>) {
  return Animated.timing(value, { ...config, useNativeDriver });
}

/** `Animated.timing` for sizes and colours, which the animation thread cannot change. */
export function layoutTiming(value: Animated.Value, config: Driven<Animated.TimingAnimationConfig>) {
  return Animated.timing(value, { ...config, useNativeDriver: false });
}

/** `Animated.spring` on the animation thread. */
export function spring(value: Animated.Value, config: Driven<Animated.SpringAnimationConfig>) {
  return Animated.spring(value, { ...config, useNativeDriver });
}

/** For the `onScroll` of an `Animated.ScrollView`: the value follows how far it is scrolled. */
export function followScroll(
  y: Animated.Value,
  listener: (event: NativeSyntheticEvent<NativeScrollEvent>) => void,
) {
  return Animated.event([{ nativeEvent: { contentOffset: { y } } }], { useNativeDriver, listener });
}

export const easeIn = Easing.in(Easing.cubic);
export const easeOut = Easing.out(Easing.cubic);
export const easeInOut = Easing.inOut(Easing.cubic);

/** One animated value for the life of the view. */
export function useAnimatedValue(initial: number): Animated.Value {
  const [value] = useState(() => new Animated.Value(initial));
  return value;
}
