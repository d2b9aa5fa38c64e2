import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { spring, timing } from "@/ui/motion";
import { useLatest } from "@/ui/useLatest";

/** How far below its place each part begins, and how it springs there. */
const RISES = {
  title: { from: 16, fade: 280, friction: 6.5, tension: 95 },
  message: { from: 14, fade: 280, friction: 6.5, tension: 95 },
  chips: { from: 12, fade: 260, friction: 6.5, tension: 95 },
  action: { from: 18, fade: 280, friction: 6.2, tension: 88 },
};

const part = (from = 0) => ({ opacity: new Animated.Value(0), move: new Animated.Value(from) });

/** The parts of the end come in one after the other; `onReady` is told once when all are there. */
export function useEntrance(onReady: (() => void) | undefined) {
  const ready = useLatest(onReady);
  const [parts] = useState(() => ({
    ring: part(0.6),
    check: part(),
    pill: part(),
    title: part(RISES.title.from),
    message: part(RISES.message.from),
    chips: part(RISES.chips.from),
    action: part(RISES.action.from),
  }));

  useEffect(() => {
    const fade = (name: keyof typeof parts, duration: number) =>
      timing(parts[name].opacity, { toValue: 1, duration });
    const rise = (name: keyof typeof RISES) => {
      const { fade: duration, friction, tension } = RISES[name];
      return Animated.parallel([
        fade(name, duration),
        spring(parts[name].move, { toValue: 0, friction, tension }),
      ]);
    };
    const entrance = Animated.sequence([
      Animated.delay(60),
      Animated.parallel([
        fade("ring", 220),
        spring(parts.ring.move, { toValue: 1, friction: 5.5, tension: 130 }),
        fade("check", 180),
        spring(parts.check.move, { toValue: 1, friction: 4.8, tension: 150 }),
      ]),
      Animated.delay(40),
      Animated.stagger(75, [
        fade("pill", 240),
        rise("title"),
        rise("message"),
        rise("chips"),
        rise("action"),
      ]),
    ]);
    entrance.start(({ finished }) => {
      if (finished) ready.current?.();
    });
    return () => entrance.stop();
  }, [parts, ready]);

  const scaled = ({ opacity, move }: ReturnType<typeof part>) => ({ opacity, transform: [{ scale: move }] });
  const risen = ({ opacity, move }: ReturnType<typeof part>) => ({
    opacity,
    transform: [{ translateY: move }],
  });
  return {
    ring: scaled(parts.ring),
    check: scaled(parts.check),
    pill: { opacity: parts.pill.opacity },
    title: risen(parts.title),
    message: risen(parts.message),
    chips: risen(parts.chips),
    action: risen(parts.action),
  };
}
