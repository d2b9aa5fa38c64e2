import type { ReactNode } from "react";
import { Easing, type StyleProp, type ViewStyle } from "react-native";

/** Places on the way from 0 to 1, each with the value that holds there; straight lines between them. */
export type Stops = readonly (readonly [at: number, value: number])[];

const HALF = 12;

/** From one value to another and back, slow at either end. */
export const thereAndBack = (from: number, to: number): Stops =>
  Array.from({ length: 2 * HALF + 1 }, (_, index) => {
    const at = index / (2 * HALF);
    const way = Easing.inOut(Easing.quad)(1 - Math.abs(2 * at - 1));
    return [at, from + (to - from) * way] as const;
  });

export interface LoopMotion {
  opacity?: Stops;
  translateX?: Stops;
  translateY?: Stops;
  scale?: Stops;
  /** Degrees. */
  rotate?: Stops;
}

/** From how far a turn about the upright axis is seen. */
export const PERSPECTIVE = 620;

export const loopEasings = {
  linear: Easing.linear,
  easeIn: Easing.ease,
  easeInOut: Easing.inOut(Easing.ease),
};

export interface LoopTiming {
  duration: number;
  /** Before each turn, at rest in the first position. */
  delay?: number;
  easing?: keyof typeof loopEasings;
}

export interface LoopProps extends LoopTiming {
  motion: LoopMotion;
  /** Runs a single time, and stays at its end. */
  once?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Shares of the playback's time, each with what holds there. */
export interface PlayedMotion {
  path?: readonly (readonly [at: number, x: number, y: number])[];
  /** Degrees. */
  rotate?: Stops;
  /** Degrees about the upright axis, seen from near. */
  turn?: Stops;
  scale?: Stops;
  scaleY?: Stops;
  opacity?: Stops;
}
