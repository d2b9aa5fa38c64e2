/*
 * Shows a small card with a label beside a track, in which a thumb glides down and up for as long
 * as the card is mounted. One animated value runs from 0 to 1 and back, and both the position and
 * the opacity of the thumb are derived from it, so the two stay in step.
 */
import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { easeInOut, easeOut, timing, useAnimatedValue } from "@/ui/motion";

/** Stands in the middle of an empty chat until its history has come. */
export function ChatHistorySkeleton({ label = "Loading history..." }: { label?: string }) {
  const styles = useThemedStyles(createStyles);
  const progress = useAnimatedValue(0);

  useEffect(() => {
    // A round takes 520 ms down and 620 ms back, 1140 ms in all. `isInteraction: false` keeps this
    // endless motion from holding up work that waits for interactions to end.
    const motion = Animated.loop(
      Animated.sequence([
        timing(progress, { toValue: 1, duration: 520, easing: easeOut, isInteraction: false }),
        timing(progress, { toValue: 0, duration: 620, easing: easeInOut, isInteraction: false }),
      ]),
    );
    motion.start();
    // Without this the loop would run on after the card is gone.
    return () => motion.stop();
  }, [progress]);

  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-3, 7] });
  // Brightest at 0.4 of the way and dimmer at both ends: at 0.2 it is 0.45 + 0.55 / 2 = 0.725.
  const opacity = progress.interpolate({ inputRange: [0, 0.4, 1], outputRange: [0.45, 1, 0.55] });
  return (
    <View aria-hidden style={styles.card}>
      <View style={styles.track}>
        <Animated.View style={[styles.thumb, { opacity, transform: [{ translateY }] }]} />
      </View>
      <Text size="xs" weight="semibold" color="textTertiary">
        {label}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      alignSelf: "center",
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingVertical: 10,
      paddingHorizontal: spacing.md,
      borderRadius: radius.lg,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    track: {
      width: 16,
      height: 26,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 8,
      backgroundColor: colors.controlFill,
    },
    thumb: { width: 5, height: 9, borderRadius: 2.5, backgroundColor: colors.accent },
  });
