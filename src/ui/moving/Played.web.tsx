import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { PERSPECTIVE, type PlayedMotion } from "./loopMotion";

export type { PlayedMotion };

export interface Playback {
  duration: number;
}

/** One clock for many views that move at once. It starts when its owner is mounted. */
export function usePlayback(duration: number, onEnd?: () => void): Playback {
  const end = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    const timer = setTimeout(() => end(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  return { duration };
}

interface PlayedProps {
  playback: Playback;
  /** Fixed from the start. */
  motion: PlayedMotion;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Moves by keyframes without any work of the app's own while it plays: the browser does it beside the page. */
export function Played({ playback, motion, style, children }: PlayedProps) {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const run = element.animate(keyframesOf(motion), { duration: playback.duration, fill: "both" });
    return () => run.cancel();
  }, []);
  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}

function keyframesOf({
  path = [],
  rotate = [],
  turn = [],
  scale = [],
  scaleY = [],
  opacity = [],
}: PlayedMotion) {
  return [
    ...held(path, ([, x, y]) => ({ translate: `${x.toFixed(1)}px ${y.toFixed(1)}px` })),
    ...held(rotate, ([, degrees]) => ({ rotate: `${degrees.toFixed(1)}deg` })),
    ...held(turn, ([, degrees]) => ({
      transform: `perspective(${PERSPECTIVE}px) rotateY(${degrees.toFixed(1)}deg)`,
    })),
    ...held(scale, ([, size]) => ({ scale: size })),
    ...held(scaleY, ([, height]) => ({ scale: `1 ${height.toFixed(3)}` })),
    ...held(opacity, ([, shown]) => ({ opacity: shown })),
  ].sort((one, other) => one.offset - other.offset);
}

/** The first and the last value also hold before and after. */
function held<Stop extends readonly [number, ...number[]]>(
  stops: readonly Stop[],
  write: (stop: Stop) => Keyframe,
) {
  const [first, last] = [stops[0], stops.at(-1)];
  if (!first || !last) return [];
  return [
    { ...write(first), offset: 0 },
    ...stops.map((stop) => ({ ...write(stop), offset: Math.min(1, Math.max(0, stop[0])) })),
    { ...write(last), offset: 1 },
  ];
}
