/*
 * Draws a row of bars that move with the volume of the microphone. The measured width decides how
 * many bars fit; a timer then reads the latest volume, turns it into one target per bar and lets
 * each bar glide there. The volume is polled from a store, so the movement itself needs no React
 * render.
 */
import { memo, useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { getVoiceInputVolumeSnapshot } from "@/audio/levelStore";
import { timing } from "@/ui/motion";
import { barCountFor, barOpacity, createPttWave, MAX_BARS, RESTING_SCALE } from "./pttWave";

interface PttWaveBarsProps {
  color: string;
  height?: number;
  style?: StyleProp<ViewStyle>;
}

const TICK_MS = 80;
/**
 * Longer than a tick of 80 ms, so a bar is still on its way when its next target comes, and the
 * movement does not halt in between.
 */
const GLIDE = { duration: 120, easing: Easing.out(Easing.quad) };

/** The learner's voice, as it is heard. */
export const PttWaveBars = memo(function PttWaveBars({ color, height = 22, style }: PttWaveBarsProps) {
  // Known after the first layout. Changes of less than one point are ignored, so 200 to 200.4
  // neither renders again nor restarts the wave.
  const [width, setWidth] = useState(0);
  // Made once for the largest number of bars. A new width changes how many of them are shown, and
  // their values live on.
  const [scales] = useState(() => Array.from({ length: MAX_BARS }, () => new Animated.Value(RESTING_SCALE)));
  const count = barCountFor(width);

  useEffect(() => {
    if (count === 0) return;
    const hear = createPttWave(count);
    const ticks = setInterval(() => {
      for (const [index, toValue] of hear(getVoiceInputVolumeSnapshot()).entries()) {
        const scale = scales[index];
        if (scale) timing(scale, { ...GLIDE, toValue }).start();
      }
    }, TICK_MS);
    // Also runs when the count changes: the old timer must be gone before a wave for the new count
    // starts on the same values.
    return () => {
      clearInterval(ticks);
      for (const scale of scales) scale.stopAnimation();
    };
  }, [count, scales]);

  return (
    <View
      aria-hidden
      onLayout={({ nativeEvent: { layout } }) =>
        setWidth((known) => (Math.abs(layout.width - known) < 1 ? known : layout.width))
      }
      style={[styles.bars, { height }, style]}
    >
      {scales.slice(0, count).map((scaleY, index) => (
        <Animated.View
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place.
          key={index}
          style={[
            styles.bar,
            { height, backgroundColor: color, opacity: barOpacity(index, count), transform: [{ scaleY }] },
          ]}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  bars: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 3, overflow: "hidden" },
  bar: { width: 3, borderRadius: 1.5 },
});
