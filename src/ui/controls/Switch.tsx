import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { elevation } from "@/platform/elevation";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { timing, useAnimatedValue } from "@/ui/motion";

interface SwitchProps {
  value: boolean;
  onValueChange: (value: boolean) => void;
  /** What it switches, for a screen reader. */
  label: string;
  disabled?: boolean;
}

const WIDTH = 50;
const HEIGHT = 30;
const THUMB = 26;

export function Switch({ value, onValueChange, label, disabled = false }: SwitchProps) {
  const { colors } = useTheme();
  const on = useAnimatedValue(value ? 1 : 0);
  useEffect(() => {
    const motion = timing(on, { toValue: value ? 1 : 0, duration: 160 });
    motion.start();
    return () => motion.stop();
  }, [value, on]);

  const translateX = on.interpolate({ inputRange: [0, 1], outputRange: [0, WIDTH - THUMB - 4] });
  return (
    <AnalyticsPressable
      disabled={disabled}
      accessibilityRole="switch"
      accessibilityLabel={label}
      accessibilityState={{ checked: value, disabled }}
      hitSlop={hitSlopForSize(HEIGHT)}
      onPress={() => onValueChange(!value)}
      style={[styles.track, disabled && styles.disabled]}
    >
      <View style={[styles.fill, { backgroundColor: colors.gray300 }]} />
      <Animated.View style={[styles.fill, { backgroundColor: colors.accent, opacity: on }]} />
      <Animated.View style={[styles.thumb, { transform: [{ translateX }] }]} />
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  track: { width: WIDTH, height: HEIGHT, padding: 2, borderRadius: HEIGHT / 2 },
  fill: { position: "absolute", top: 0, right: 0, bottom: 0, left: 0, borderRadius: HEIGHT / 2 },
  thumb: {
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: "#FFFFFF",
    ...elevation(2),
  },
  disabled: { opacity: 0.5 },
});
