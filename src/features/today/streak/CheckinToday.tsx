import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { spring, useAnimatedValue } from "@/ui/motion";
import type { CheckinCalendar } from "./api";
import { buttonTitle, checkinTask, taskText } from "./checkinTask";

interface CheckinTodayProps {
  calendar: CheckinCalendar;
  /** The calendar shows the month of today. */
  isCurrent: boolean;
  isCheckingIn: boolean;
  /** a moment ago */
  hasCheckedIn: boolean;
  onCheckIn: () => void;
}

/** The streak, what today's check-in still needs, and its button. */
export function CheckinToday({
  calendar,
  isCurrent,
  isCheckingIn,
  hasCheckedIn,
  onCheckIn,
}: CheckinTodayProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const activeLexiconId = useActiveLexiconStore(({ lexiconId }) => lexiconId);
  const streakScale = useBounce(hasCheckedIn);
  const task = checkinTask(calendar, activeLexiconId);
  const toDo = taskText(calendar, task, t);
  return (
    <>
      <View style={styles.info}>
        <Animated.View style={[styles.streak, { transform: [{ scale: streakScale }] }]}>
          <Text size="sm" color="textSecondary">
            {t("core_current_streak_days", { days: calendar.currentStreakDays })}
          </Text>
        </Animated.View>
        {toDo ? (
          <Text size="sm" color="textSecondary">
            {toDo}
          </Text>
        ) : null}
        {task.backlog > 0 ? (
          <Text size="sm" color="textSecondary">
            {t("core_extra_backlog", { count: task.backlog })}
          </Text>
        ) : null}
      </View>
      {isCurrent ? (
        <AppButton
          title={isCheckingIn ? t("core_checking_in") : buttonTitle(calendar, task, t)}
          disabled={isCheckingIn || !calendar.canCheckinToday}
          onPress={onCheckIn}
        />
      ) : null}
    </>
  );
}

/** Once, when the ring about the day has gone. */
function useBounce(isOn: boolean): Animated.Value {
  const reduceMotion = useReduceMotion();
  const scale = useAnimatedValue(1);
  useEffect(() => {
    if (!isOn || reduceMotion) return;
    const bounce = Animated.sequence([
      Animated.delay(600),
      spring(scale, { toValue: 1.2, tension: 300, friction: 6 }),
      spring(scale, { toValue: 1, tension: 300, friction: 8 }),
    ]);
    bounce.start();
    return () => bounce.stop();
  }, [isOn, reduceMotion, scale]);
  return scale;
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    info: { gap: spacing.xs, padding: spacing.sm, borderRadius: radius.md, backgroundColor: colors.gray100 },
    streak: { alignSelf: "flex-start", transformOrigin: "left center" },
  });
