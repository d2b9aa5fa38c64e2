/*
 * Shows that a lesson or the whole plan is done and moves the message in and out. The phase from
 * the parent picks the motion: one phase brings the message in, another shrinks it away, and what
 * remains is the farewell of a plan. The texts come from a snapshot of the transition, and the
 * moving view wraps them without knowing them.
 */
import CircleCheck from "lucide-react-native/icons/circle-check";
import { type ReactNode, useEffect } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { Text } from "@/ui/controls/Text";
import { easeIn, easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import { lessonTitle, type TransitionSnapshot } from "./planChanges";
import type { LessonPhase } from "./useLessonPhase";

interface LessonCompletedContentProps {
  phase: LessonPhase;
  transition: TransitionSnapshot;
  colors: ThemeColors;
}

/** Praise for a finished lesson, and what comes next. */
export function LessonCompletedContent({ phase, transition, colors }: LessonCompletedContentProps) {
  const { t } = useMobileCoreI18n();
  // Without a name the praise uses a wording that has none. The lines for a finished plan and for
  // the next lesson are decided separately, each by its own field.
  const { completedLessonName: name, nextLesson, isPlanDone } = transition;
  return (
    <ExitTransitionView phase={phase}>
      <CircleCheck size={32} color={colors.success} />
      <Text weight="bold" align="center" style={{ color: colors.textPrimary }}>
        {name ? t("voice_plan_card_lesson_done_named", { name }) : t("voice_plan_card_lesson_done")}
      </Text>
      {isPlanDone && (
        <Text size="sm" align="center" style={{ color: colors.success }}>
          {t("voice_plan_card_plan_done")}
        </Text>
      )}
      {nextLesson && (
        <Text size="sm" align="center" style={{ color: colors.textSecondary }}>
          {t("voice_plan_card_next", { name: lessonTitle(nextLesson) })}
        </Text>
      )}
    </ExitTransitionView>
  );
}

/** Comes with a bounce; a lesson then shrinks away, a whole plan tips over and sails off. */
function ExitTransitionView({ phase, children }: { phase: LessonPhase; children: ReactNode }) {
  // These match the start of the way in, so nothing flashes up at full size before the effect
  // runs.
  const opacity = useAnimatedValue(0);
  const scale = useAnimatedValue(0.78);
  const tilt = useAnimatedValue(0);
  useEffect(() => {
    const isComing = phase === "lesson_completed";
    // Each phase starts from set values: the cleanup may have stopped the last motion halfway, and
    // a way out has to begin from a full, upright view.
    opacity.setValue(isComing ? 0 : 1);
    scale.setValue(isComing ? 0.78 : 1);
    tilt.setValue(0);
    // The three run for the same time and end together. A turn of 0 leaves the view upright, 1
    // tips it all the way.
    const leave = (duration: number, toValue: number, turn: number) =>
      Animated.parallel([
        timing(scale, { toValue, duration, easing: easeIn }),
        timing(opacity, { toValue: 0, duration, easing: Easing.in(Easing.ease) }),
        timing(tilt, { toValue: turn, duration, easing: Easing.in(Easing.ease) }),
      ]);
    // A way out is a sequence: the short recoil has to end before the leaving starts. A lesson
    // dips to 0.94 and shrinks to 0.62 in 320 ms; a plan swells to 1.08, then shrinks to 0.32 and
    // tips in 700 ms.
    const motion = isComing
      ? Animated.parallel([
          timing(opacity, { toValue: 1, duration: 200, easing: easeOut }),
          spring(scale, { toValue: 1, friction: 4.8, tension: 96, velocity: 3 }),
        ])
      : phase === "lesson_exiting"
        ? Animated.sequence([recoil(scale, 0.94, 6, 140), leave(320, 0.62, 0)])
        : Animated.sequence([recoil(scale, 1.08, 5, 160), leave(700, 0.32, 1)]);
    motion.start();
    return () => motion.stop();
  }, [phase, opacity, scale, tilt]);
  // Turns the tilt into degrees: 0.5 is "-5deg".
  const rotate = tilt.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "-10deg"] });
  return (
    <Animated.View style={[styles.card, { opacity, transform: [{ scale }, { rotate }] }]}>
      {children}
    </Animated.View>
  );
}

/** It counts as over as soon as it is near, so that the way out fits into its time. */
const recoil = (scale: Animated.Value, toValue: number, friction: number, tension: number) =>
  spring(scale, { toValue, friction, tension, restDisplacementThreshold: 0.02, restSpeedThreshold: 1 });

const styles = StyleSheet.create({ card: { alignItems: "center", gap: 8, paddingVertical: 20 } });
