/*
 * Draws a tinted circle that swells with the microphone level from the shared volume store, and
 * stands still at full size when motion is reduced.
 */
import { useEffect } from "react";
import { Animated, StyleSheet } from "react-native";
import { getVoiceInputVolumeSnapshot, subscribeVoiceInputVolume } from "@/audio/levelStore";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { timing, useAnimatedValue } from "@/ui/motion";

/** Grows with the voice, so that somebody sees that they are heard. */
export function VoiceHalo() {
  const { colors } = useTheme();
  const isStill = useReduceMotion();
  const scale = useAnimatedValue(0.8);
  useEffect(() => {
    if (isStill) {
      scale.setValue(1);
      return;
    }
    // Returning the unsubscriber ends the listening on unmount, or when the motion setting
    // changes.
    return subscribeVoiceInputVolume(() => {
      // Caps the scale at 1: a level of 0.4 gives 0.92, and from about 0.67 on it stays at 1.
      const toValue = 0.8 + 0.2 * Math.min(1, getVoiceInputVolumeSnapshot() * 1.5);
      timing(scale, { toValue, duration: 120 }).start();
    });
  }, [scale, isStill]);
  return (
    <Animated.View
      aria-hidden
      style={[styles.halo, { backgroundColor: `${colors.danger}26`, transform: [{ scale }] }]}
    />
  );
}

const styles = StyleSheet.create({
  halo: { position: "absolute", width: 156, height: 156, borderRadius: 78, pointerEvents: "none" },
});
