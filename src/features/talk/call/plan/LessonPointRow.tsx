import CircleIcon from "lucide-react-native/icons/circle";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { useEffect } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import type { LessonPoint } from "@/features/tutors/planTypes";
import type { ThemeColors } from "@/theme/colors";
import { Text } from "@/ui/controls/Text";
import { spring, timing, useAnimatedValue } from "@/ui/motion";

interface LessonPointRowProps {
  point: LessonPoint;
  /** It has just been mastered. */
  highlight: number | undefined;
  colors: ThemeColors;
}

export function LessonPointRow({ point: { content, status }, highlight, colors }: LessonPointRowProps) {
  const isDone = status === "done";
  const scale = useAnimatedValue(1);
  const flash = useAnimatedValue(0);
  useEffect(() => {
    if (highlight === undefined || !isDone) return;
    scale.setValue(0.4);
    flash.setValue(1);
    const motion = Animated.parallel([
      spring(scale, { toValue: 1, friction: 5 }),
      timing(flash, { toValue: 0, duration: 600, easing: Easing.out(Easing.ease) }),
    ]);
    motion.start();
    return () => {
      motion.stop();
      scale.setValue(1);
      flash.setValue(0);
    };
  }, [highlight, isDone, scale, flash]);

  return (
    <View style={styles.row}>
      <Animated.View style={[styles.flash, { opacity: flash }]} />
      <Animated.View style={[styles.icon, { transform: [{ scale }] }]}>
        {isDone ? (
          <CircleCheck size={16} color={colors.success} />
        ) : (
          <CircleIcon size={16} strokeWidth={1.5} color={colors.gray300} />
        )}
      </Animated.View>
      <Text
        size="sm"
        style={[
          styles.text,
          { color: isDone ? colors.textSecondary : colors.textPrimary },
          isDone && styles.done,
        ]}
      >
        {content}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 32, flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: 5 },
  flash: {
    ...StyleSheet.absoluteFill,
    left: -10,
    right: -10,
    borderRadius: 10,
    backgroundColor: "rgba(16,185,129,0.16)",
  },
  icon: { alignSelf: "flex-start", paddingTop: 3 },
  text: { flex: 1, lineHeight: 22 },
  done: { textDecorationLine: "line-through" },
});
