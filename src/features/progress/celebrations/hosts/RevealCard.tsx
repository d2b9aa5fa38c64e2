/*
 * Shows one reveal as a card that slides in, stays for a time set by its kind, slides out and then
 * tells its owner to remove it. The movement lives in useSlide, which runs once per mounted card;
 * the small pops and the optional burst are timed to follow the entrance. The card keeps no state
 * of what was announced, so whoever renders it must drop it on onDone.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { burstFrom } from "@/features/progress/celebrations/burstFrom";
import { CelebratePop } from "@/features/progress/celebrations/CelebratePop";
import { useSteps } from "@/features/progress/celebrations/useSteps";
import { taskTitle } from "@/features/progress/tasks";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import type { TaskReveal } from "./taskReveals";

/**
 * How far above its resting place the card starts, and where it goes when it leaves.
 */
const TRAVEL = 58;
/**
 * Counted from the mount, entrance included: a task card starts to leave at 3000 ms and is gone at
 * about 3240.
 */
const HOLD_MS = { task: 3000, perfect: 4500 };

/**
 * The burst is decided by the owner, apart from the kind: a perfect day may come without one.
 */
interface RevealCardProps {
  reveal: TaskReveal;
  burst: boolean;
  /** Once, when the card has left. */
  onDone: () => void;
}

/** Good news that slides down from the top edge, and up again. */
export function RevealCard({ reveal, burst, onDone }: RevealCardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const card = useRef<View>(null);
  const isPerfect = reveal.kind === "perfect";
  const slide = useSlide(HOLD_MS[reveal.kind], onDone);
  // At 360 ms the entrance of 300 ms is over, so the burst starts from where the card rests and
  // not from somewhere on its way.
  useSteps([[360, () => burst && burstFrom(card, { tier: "T2", region: "top", palette: "gold" })]]);

  // A perfect day that still has tasks left shows their number instead of its own second line. The
  // check-in row belongs to task cards only.
  return (
    <Animated.View style={slide}>
      <View ref={card} style={[styles.card, isPerfect && styles.perfect]}>
        <View style={styles.line}>
          {isPerfect ? (
            <CelebratePop active delay={300} peak={1.5}>
              <Text size="lg">⭐</Text>
            </CelebratePop>
          ) : (
            <CelebratePop active delay={330} style={styles.mark}>
              <Text size="sm" weight="bold" color="onAccent">
                ✓
              </Text>
            </CelebratePop>
          )}
          <LiveView style={styles.texts}>
            <Text size="sm" weight="bold" numberOfLines={1} style={isPerfect && styles.perfectText}>
              {isPerfect ? t("today_perfect_day") : t("today_reveal_task_done", { name: nameOf(reveal, t) })}
            </Text>
            <Text
              size="xs"
              color="textSecondary"
              numberOfLines={1}
              style={isPerfect && [styles.perfectText, styles.perfectSub]}
            >
              {isPerfect && reveal.remaining === 0
                ? t("today_reveal_perfect_sub")
                : t("today_reveal_remaining", { count: reveal.remaining })}
            </Text>
          </LiveView>
          <Text size="sm" weight="bold" color={isPerfect ? "warningText" : "purple"}>
            {`+${reveal.xp} 🌊`}
          </Text>
        </View>
        {!isPerfect && reveal.checkedIn && (
          <View style={styles.checkin}>
            <CelebratePop active delay={480} peak={1.6}>
              <Text size="sm">🔥</Text>
            </CelebratePop>
            <Text size="xs" weight="semibold" color="accent">
              {t("today_reveal_checked_in", { days: reveal.streakDays })}
            </Text>
          </View>
        )}
      </View>
    </Animated.View>
  );
}

/** Whatever the app has no name for is called after the wordbook. */
function nameOf({ taskType, taskName, lexiconCode }: TaskReveal, t: Translator) {
  // An empty type counts as missing too.
  const type = taskType || "lexicon";
  // Only a feature brings its own name as title; every other type passes the wordbook's title
  // along, and taskTitle makes the final choice from all four values.
  const title = type === "feature" ? taskName : t("today_task_type_lexicon");
  return taskTitle({ type, name: taskName, title, lexiconCode }, t);
}

/**
 * Runs entrance, hold and exit from one effect and returns the animated style. The hold is a plain
 * timer that starts together with the entrance, not after it.
 */
function useSlide(holdMs: number, onDone: () => void) {
  // The first frame is already moved up and transparent, so the card does not flash in its final
  // place.
  const translateY = useAnimatedValue(-TRAVEL);
  const opacity = useAnimatedValue(0);
  // The owner passes a new onDone at each render. As an effect event it stays out of the
  // dependencies; otherwise every card added or removed would start the slide and the hold of the
  // others again.
  const end = useEffectEvent(onDone);
  useEffect(() => {
    // The fade ends at 220 ms, before the movement does, so the card is fully visible for the last
    // part of its way.
    const enter = Animated.parallel([
      timing(translateY, { toValue: 0, duration: 300, easing: easeOut }),
      timing(opacity, { toValue: 1, duration: 220 }),
    ]);
    const leave = Animated.parallel([
      timing(translateY, { toValue: -TRAVEL, duration: 240, easing: easeIn }),
      timing(opacity, { toValue: 0, duration: 200 }),
    ]);
    enter.start();
    // An animation that was stopped reports finished as false, so onDone is called only after a
    // full exit and not because of an unmount.
    const timer = setTimeout(() => leave.start(({ finished }) => finished && end()), holdMs);
    // The timer is cleared as well as the animations, or the exit could start on a card that is
    // gone.
    return () => {
      clearTimeout(timer);
      enter.stop();
      leave.stop();
    };
  }, [translateY, opacity, holdMs]);
  return { opacity, transform: [{ translateY }] };
}

/**
 * The perfect entry overrides only border and background color; it must come after card in the
 * style array to win.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      paddingHorizontal: 14,
      paddingVertical: 10,
      borderRadius: radius.lg,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.surface,
      ...shadows.md,
    },
    perfect: { borderColor: colors.warningBorder, backgroundColor: colors.warningSubtle },
    perfectText: { color: colors.warningText },
    perfectSub: { opacity: 0.8 },
    line: { flexDirection: "row", alignItems: "center", gap: 10 },
    mark: {
      width: 24,
      height: 24,
      borderRadius: 12,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.accent,
    },
    texts: { flex: 1, gap: 1 },
    checkin: {
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      marginTop: spacing.sm,
      paddingTop: spacing.sm,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
  });
