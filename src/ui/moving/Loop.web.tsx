import { useEffect, useRef } from "react";
import { View } from "react-native";
import { type LoopMotion, type LoopProps, loopEasings, type Stops } from "./loopMotion";

const SAMPLES = 30;

function valueAt(stops: Stops, progress: number): number {
  const last = stops.length - 1;
  const next = stops.findIndex(([at], index) => index === last || (index > 0 && at >= progress));
  const [from, start] = stops[next - 1] ?? [0, 0];
  const [to, end] = stops[next] ?? [1, start];
  return start + ((end - start) * (progress - from)) / (to - from);
}

function keyframeAt({ opacity, translateX, translateY, scale, rotate }: LoopMotion, progress: number) {
  const transform = [
    translateX && `translateX(${valueAt(translateX, progress)}px)`,
    translateY && `translateY(${valueAt(translateY, progress)}px)`,
    scale && `scale(${valueAt(scale, progress)})`,
    rotate && `rotate(${valueAt(rotate, progress)}deg)`,
  ];
  return {
    transform: transform.filter(Boolean).join(" ") || "none",
    opacity: opacity ? valueAt(opacity, progress) : 1,
  };
}

/** Repeats a motion for as long as it is mounted. The browser runs it by itself, also while the app is busy. */
export function Loop({
  duration,
  delay = 0,
  easing = "linear",
  motion,
  once = false,
  style,
  children,
}: LoopProps) {
  const view = useRef<View>(null);
  const animation = useRef<Animation>(null);

  useEffect(() => {
    const running = (view.current as unknown as HTMLElement).animate(null);
    animation.current = running;
    return () => running.cancel();
  }, []);

  // A change of size or speed goes on from where the motion is.
  useEffect(() => {
    const running = animation.current;
    const effect = running?.effect as KeyframeEffect;
    effect.setKeyframes(
      Array.from({ length: SAMPLES + 1 }, (_, index) =>
        keyframeAt(motion, loopEasings[easing](index / SAMPLES)),
      ),
    );
    // Only a motion that starts anew waits for its delay again.
    const iterations = delay || once ? 1 : Number.POSITIVE_INFINITY;
    effect.updateTiming({ duration, delay, iterations, fill: once ? "both" : "none" });
    if (running) running.onfinish = once ? null : () => running.play();
    if (running?.playState !== "running") running?.play();
  }, [motion, duration, delay, easing, once]);

  return (
    <View ref={view} style={[style, motion.opacity && { opacity: motion.opacity[0]?.[1] }]}>
      {children}
    </View>
  );
}
