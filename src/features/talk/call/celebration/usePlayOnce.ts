import { useEffect, useEffectEvent, useRef } from "react";
import type { Animated } from "react-native";

/**
 * Plays for each new token. What stood there before the view came counts as played, unless `seen` says otherwise;
 * so does a token that came while `play` had nothing to play.
 */
export function usePlayOnce(
  token: number,
  play: () => Animated.CompositeAnimation | null,
  seen: number | null = token,
): void {
  const last = useRef(seen);
  const playing = useRef<Animated.CompositeAnimation>(undefined);
  const start = useEffectEvent(play);
  useEffect(() => {
    if (last.current === token) return;
    last.current = token;
    const motion = start();
    // What is under way would stand still half-way: it ends by itself.
    if (!motion) return;
    playing.current?.stop();
    playing.current = motion;
    motion.start();
  }, [token]);
  useEffect(() => () => playing.current?.stop(), []);
}
