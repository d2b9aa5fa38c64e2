import { useRef, useState } from "react";
import type { Animated } from "react-native";
import { useCelebrationSettings } from "./settings";

/** Whether an overlay moves is settled when it opens. */
export function useMovesFromStart(): boolean {
  const { reduceMotion } = useCelebrationSettings();
  const [animate] = useState(!reduceMotion);
  return animate;
}

/** Closes an overlay once, however often it is asked to: after its last motion, or at once. */
export function useClosing(onClose: () => void, leave?: () => Animated.CompositeAnimation) {
  const isClosing = useRef(false);
  const once = (act: () => void) => () => {
    if (isClosing.current) return;
    isClosing.current = true;
    act();
  };
  const close = once(() => {
    if (!leave) return onClose();
    leave().start(({ finished }) => {
      if (finished) onClose();
    });
  });
  /** `first` is what else the press does. */
  const closeAtOnce = (first: () => void) =>
    once(() => {
      first();
      onClose();
    });
  return { close, closeAtOnce };
}
