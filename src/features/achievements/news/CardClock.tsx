import { createContext, type ReactNode, useContext } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { type Playback, Played, type PlayedMotion } from "@/ui/moving/Played";
import type { Moments } from "./moments";

interface CardClock {
  playback: Playback;
  moments: Moments;
  /** The learner wants no motion: everything stands as it does at the end. */
  isStill: boolean;
}

export const CardClockContext = createContext<CardClock | null>(null);

interface TimedProps {
  /** What the layer does, by the card's clock. */
  motion: (moments: Moments) => PlayedMotion;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A layer of a card that celebrates. */
export function Timed({ motion, ...view }: TimedProps) {
  const clock = useContext(CardClockContext);
  return clock && <Played playback={clock.playback} motion={motion(clock.moments)} {...view} />;
}

/** A layer that is gone at the end; where nothing moves it never comes. */
export function Passing(props: TimedProps) {
  return useContext(CardClockContext)?.isStill ? null : <Timed {...props} />;
}
