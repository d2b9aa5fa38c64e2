/*
 * Shows one state of the learning plan, chosen by a chain of early returns whose order is the
 * order of precedence. A plan that is no longer active comes first, then the current lesson with
 * its points, then the sign that a plan is being made, then the next lesson with a date, and last
 * a line of text. The component keeps no state; the small components below it add the pulse of the
 * skeleton and the entrance of the calendar tile.
 */
import Calendar from "lucide-react-native/icons/calendar";
import { type ReactNode, useEffect } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import {
  daysUntil,
  daysUntilLabel,
  formatScheduledDate,
  parseLessonDate,
  resolveCurrentLesson,
} from "@/features/tutors/planLessons";
import type { LivePlan, PlanChangeEvent, PlanLesson } from "@/features/tutors/planTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import { Loop } from "@/ui/moving/Loop";
import { type LoopMotion, thereAndBack } from "@/ui/moving/loopMotion";
import { LessonPointRow } from "./LessonPointRow";
import { lessonTitle, nextScheduled } from "./planChanges";

interface IdleContentProps {
  /**
   * May be missing while lessons are there: the lessons are then shown all the same, since the
   * checks on the plan let null through.
   */
  plan: LivePlan | null | undefined;
  lessons: readonly PlanLesson[];
  currentLessonId?: number | null;
  /** what is being played */
  active: PlanChangeEvent | undefined;
  colors: ThemeColors;
}

/** What the plan is at: the lesson that runs, or what comes next. */
export function IdleContent({ plan, lessons, currentLessonId, active, colors }: IdleContentProps) {
  const { t } = useMobileCoreI18n();
  const strong = { color: colors.textPrimary };
  const faint = { color: colors.textSecondary };
  // Asked before the lessons, so that a lesson left over in the list can't hide that the plan is
  // over.
  if (plan && plan.status !== "active") {
    return (
      <View style={styles.lines}>
        <Text weight="bold" style={strong}>
          {t("core_voice_plan_completed")}
        </Text>
        <Text size="sm" style={faint}>
          {plan.title}
        </Text>
      </View>
    );
  }
  // The list is read-only here, so a copy is handed over.
  const lesson = resolveCurrentLesson([...lessons], currentLessonId);
  if (lesson) {
    // Other kinds of change light up no row. The row gets the event's id instead of a plain true,
    // so two events for the same point give different values.
    const mastered = active?.change.kind === "point_done" ? active : undefined;
    return (
      <View>
        <Text weight="bold" numberOfLines={2} style={[styles.name, strong]}>
          {lessonTitle(lesson)}
        </Text>
        {lesson.lessonPoints?.map((point) => (
          <LessonPointRow
            key={point.id}
            point={point}
            colors={colors}
            highlight={mastered?.change.pointId === point.id ? mastered.id : undefined}
          />
        ))}
      </View>
    );
  }
  // Reached when there is no current lesson, so a lesson that runs stays on view while the plan is
  // being changed. It hides a scheduled lesson, though.
  if (plan?.generating) return <GeneratingSkeleton colors={colors} />;
  const next = nextScheduled(lessons);
  // A next lesson whose date can't be read is treated like none and ends at the line of text
  // below.
  const date = next && parseLessonDate(next);
  if (next && date) return <ScheduledContent lesson={next} date={date} colors={colors} />;
  return (
    <Text size="sm" style={faint}>
      {t("voice_plan_card_preparing")}
    </Text>
  );
}

/**
 * The bars fade between 0.4 and full and never vanish, so the place stays filled.
 */
const PULSE: LoopMotion = { opacity: thereAndBack(0.4, 1) };

/**
 * The three bars share one loop and so pulse in step; the text stands outside it and stays steady.
 */
function GeneratingSkeleton({ colors }: { colors: ThemeColors }) {
  const { t } = useMobileCoreI18n();
  const bar = { backgroundColor: colors.gray200 };
  return (
    <View style={styles.lines}>
      <Loop duration={1600} motion={PULSE}>
        <View style={[styles.bar, bar, { width: "65%" }]} />
        <View style={[styles.bar, bar, { width: "85%", marginTop: 8 }]} />
        <View style={[styles.bar, bar, { width: "55%", marginTop: 6 }]} />
      </Loop>
      <Text size="sm" style={{ color: colors.textSecondary }}>
        {t("voice_plan_card_adjusting")}
      </Text>
    </View>
  );
}

/**
 * Takes the date already parsed, so it needs no case for a missing one. The heading and the count
 * of days come from the same value.
 */
function ScheduledContent({ lesson, date, colors }: { lesson: PlanLesson; date: Date; colors: ThemeColors }) {
  const { t, locale } = useMobileCoreI18n();
  return (
    <View style={styles.scheduled}>
      <SwingIn>
        <View style={[styles.tile, { backgroundColor: colors.infoSubtle }]}>
          <Calendar size={20} color={colors.accent} />
        </View>
      </SwingIn>
      <Text weight="bold" align="center" style={{ color: colors.textPrimary }}>
        {t("core_voice_plan_next_lesson_on", { date: formatScheduledDate(date, locale) })}
      </Text>
      <Text size="sm" numberOfLines={1} style={{ color: colors.textSecondary }}>
        {lessonTitle(lesson)}
      </Text>
      <View style={[styles.days, { backgroundColor: colors.infoSubtle }]}>
        <Text size="xs" style={{ color: colors.accent }}>
          {daysUntilLabel(daysUntil(date), t)}
        </Text>
      </View>
    </View>
  );
}

/**
 * Starts unseen, at half size and tilted. The three values run side by side, each with its own
 * pace: the fade is over after 260 ms, the turn after 450 ms, and the spring settles when it
 * settles.
 */
function SwingIn({ children }: { children: ReactNode }) {
  const opacity = useAnimatedValue(0);
  const scale = useAnimatedValue(0.5);
  const turn = useAnimatedValue(0);
  useEffect(() => {
    const motion = Animated.parallel([
      timing(opacity, { toValue: 1, duration: 260, easing: Easing.out(Easing.ease) }),
      spring(scale, { toValue: 1, friction: 5, tension: 80 }),
      timing(turn, { toValue: 1, duration: 450, easing: easeOut }),
    ]);
    motion.start();
    // Leaving the screen early stops all three at once, as they are one parallel motion.
    return () => motion.stop();
  }, [opacity, scale, turn]);
  // The turn runs from 0 to 1 like the fade and becomes degrees here: 0.5 is "-4deg".
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["-8deg", "0deg"] });
  return <Animated.View style={{ opacity, transform: [{ scale }, { rotate }] }}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  lines: { gap: 8 },
  name: { marginBottom: 6 },
  bar: { height: 12, borderRadius: 6 },
  scheduled: { alignItems: "center", gap: 8, paddingVertical: 8 },
  tile: {
    width: 40,
    height: 40,
    borderRadius: radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
  days: { paddingHorizontal: 12, paddingVertical: 4, borderRadius: radius.full },
});
