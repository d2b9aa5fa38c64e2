/*
 * Listens for bursts while it is mounted, builds each into particles that fit the window, and
 * keeps it on a full-screen layer until its Burst reports that it is done. The list is held twice:
 * the ref is what the listener and onDone read and change, and the state makes React redraw.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Burst } from "@/features/progress/celebrations/burst/Burst";
import {
  type BuiltBurst,
  buildBurst,
  MAX_LIVE_PARTICLES,
} from "@/features/progress/celebrations/burst/buildBurst";
import { subscribeCelebrationBursts } from "@/features/progress/celebrations/service";
import { windowSize } from "@/platform/windowSize";

/** Draws every burst of the app, above everything else. Whether there is one is decided before it gets here. */
export function CelebrationHost() {
  const [bursts, setBursts] = useState<BuiltBurst[]>([]);
  /** The same, for bursts that come before the next redraw. */
  const playing = useRef(bursts);

  // The ref goes first, so a second burst in the same tick adds to the first one instead of
  // replacing it.
  function show(next: BuiltBurst[]) {
    playing.current = next;
    setBursts(next);
  }

  useEffect(
    () =>
      subscribeCelebrationBursts((burst) => {
        // All bursts share one particle limit: a new one gets what the playing ones leave, down to
        // 0.
        const live = playing.current.reduce((sum, { particles }) => sum + particles.length, 0);
        const { width, height } = windowSize();
        const built = buildBurst(burst, width, height, Math.max(0, MAX_LIVE_PARTICLES - live));
        show([...playing.current, built]);
      }),
    [],
  );

  if (bursts.length === 0) return null;
  return (
    <View style={styles.layer}>
      {bursts.map((built) => (
        <Burst
          key={built.id}
          built={built}
          onDone={(done) => show(playing.current.filter(({ id }) => id !== done))}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 9999, elevation: 9999, pointerEvents: "box-none" },
});
