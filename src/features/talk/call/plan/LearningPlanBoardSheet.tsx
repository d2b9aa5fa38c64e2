/*
 * Draws the plan as a card over the call. One value, presence, drives the fade, the rise and the
 * growth of the card and the dimming behind it. usePlayedChanges takes the changes and tells which
 * phase the card is in, and by that the body shows either the praise for a finished lesson or the
 * present state of the plan. The card's size follows the window and the class of device. The hooks
 * run before the early return, also while the card is hidden.
 */
import X from "lucide-react-native/icons/x";
import { type ReactNode, useLayoutEffect } from "react";
import { Animated, ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { VOICE_IMMERSIVE_LAYERS } from "@/features/talk/call/immersiveLayout";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { countCurrentLessonProgress } from "@/features/tutors/planLessons";
import type { LivePlan, PlanChangeEvent, PlanLesson } from "@/features/tutors/planTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useBackButton } from "@/platform/touch/backButton";
import { useWindowSize } from "@/platform/windowSize";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import { usePresence } from "@/ui/usePresence";
import { IdleContent } from "./IdleContent";
import { LessonCompletedContent } from "./LessonCompletedContent";
import { buildImmersiveBoardColors } from "./planColors";
import { usePlayedChanges } from "./usePlayedChanges";

interface LearningPlanBoardSheetProps {
  visible: boolean;
  onClose: () => void;
  plan: LivePlan | null | undefined;
  lessons: readonly PlanLesson[];
  currentLessonId?: number | null;
  /**
   * Optional; handed on as it is to the count of lessons in the progress line.
   */
  lessonProgressCurrent?: number;
  changes?: readonly PlanChangeEvent[];
  onConsumeChangesThrough?: (id: number) => void;
}

/**
 * One shared list as the default. A literal in the parameters would be a new array at each render,
 * and would look like a change to whatever compares lists by identity.
 */
const NO_CHANGES: readonly PlanChangeEvent[] = [];

/** The learning plan over a call, which goes on behind it. */
export function LearningPlanBoardSheet({
  visible,
  onClose,
  plan,
  lessons,
  currentLessonId,
  lessonProgressCurrent,
  changes = NO_CHANGES,
  onConsumeChangesThrough,
}: LearningPlanBoardSheetProps) {
  const { t } = useMobileCoreI18n();
  const theme = useTheme();
  const { boardAccent } = useVoiceImmersiveColors();
  // The theme gives the base and the call's palette the accent, so a tutor's own accent reaches
  // the label, the bar and the lesson below.
  const colors = buildImmersiveBoardColors(theme.colors, boardAccent);
  const { isPhone } = useDeviceClass();
  const { width, height } = useWindowSize();
  const played = usePlayedChanges({ visible, onClose, plan, lessons, changes, onConsumeChangesThrough });
  // Praise needs both a phase other than idle and a snapshot; if either is missing, the idle
  // content is shown. It alone gets the active change, for lighting up a point.
  const { phase, transitionSnapshot, justAdvanced, active } = played;
  // Without this the call would end.
  useBackButton(visible, onClose);
  // 0 is closed and 1 is open.
  const presence = useAnimatedValue(0);
  // The way in may swing past 1 for a bounce. The way out is clamped, since a swing below 0 would
  // bring the shrunken card back for a moment.
  const isPresent = usePresence(visible, (isShown) =>
    isShown
      ? spring(presence, { toValue: 1, friction: 5.5, tension: 92, velocity: 2 })
      : spring(presence, { toValue: 0, friction: 8, tension: 110, overshootClamping: true }),
  );
  // Asks isPresent and not visible, so that the card can still be drawn on its way out. Has to
  // stay below the hooks.
  if (!isPresent) return null;

  // Maps presence to a range: at 0.5 the card is 8 too low and at a scale of 0.89. Beyond 1 the
  // line goes on, so the bounce shows in the size and the place too.
  const follow = (from: number, to: number) =>
    presence.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  // Margins on a small window, fixed limits on a large one. A phone of 390 by 844 gets a width of
  // 358, and 439 for the height is cut to 378; one of 320 by 568 gets 288 and 295. The height is a
  // maximum, so a short plan makes a lower card.
  const size = isPhone
    ? { width: Math.min(width - 32, 358), maxHeight: Math.min(Math.round(0.52 * height), 378) }
    : { width: Math.min(width - 64, 420), maxHeight: Math.min(Math.round(0.6 * height), 540) };
  // The plan's own number comes first, even when it is 0; the list counts when the plan gives
  // none. With 0 the whole progress line is left out.
  const total = plan?.totalLessons ?? lessons.length;
  const current = total > 0 ? countCurrentLessonProgress([...lessons], total, lessonProgressCurrent) : 0;
  // Kept within 0 and 100 because it becomes a width: 130 fills the track and no more. The bar
  // follows the plan's progress while the text beside it counts lessons, so the two needn't agree.
  const percent = Math.min(100, Math.max(0, plan?.progress ?? 0));
  return (
    <View style={[styles.layer, isPhone ? styles.low : styles.middle]}>
      <Animated.View style={[styles.backdrop, { opacity: follow(0, 0.42) }]} />
      <Animated.View
        style={[
          styles.card,
          size,
          { borderColor: colors.border },
          { opacity: presence, transform: [{ translateY: follow(16, 0) }, { scale: follow(0.78, 1) }] },
        ]}
      >
        <View style={[StyleSheet.absoluteFill, { backgroundColor: colors.surface }]} />
        <View style={styles.head}>
          <ControlText style={[styles.label, { color: colors.accent }]}>
            {t("voice_plan_card_label")}
          </ControlText>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("voice_plan_card_close")}
            hitSlop={12}
            onPress={onClose}
            style={styles.close}
          >
            <X size={16} color={colors.textSecondary} />
          </AnalyticsPressable>
        </View>
        <Text size="lg" weight="bold" numberOfLines={2} style={{ color: colors.textPrimary }}>
          {plan?.title || t("voice_plan_card_untitled")}
        </Text>
        {total > 0 && (
          <View style={styles.progress}>
            <View style={styles.track}>
              <View style={[styles.fill, { width: `${percent}%`, backgroundColor: colors.accent }]} />
            </View>
            <Text size="xs" style={[styles.count, { color: colors.textSecondary }]}>
              {t("voice_plan_progress_label", { current, total })}
            </Text>
          </View>
        )}
        <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={styles.body}>
          <AdvanceInView isOn={justAdvanced}>
            {phase !== "idle" && transitionSnapshot ? (
              <LessonCompletedContent phase={phase} transition={transitionSnapshot} colors={colors} />
            ) : (
              <IdleContent
                plan={plan}
                lessons={lessons}
                currentLessonId={currentLessonId}
                active={active}
                colors={colors}
              />
            )}
          </AdvanceInView>
        </ScrollView>
      </Animated.View>
    </View>
  );
}

/** The next lesson comes from below. */
function AdvanceInView({ isOn, children }: { isOn: boolean; children: ReactNode }) {
  // Starts in place and fully visible, so content that doesn't follow a finished lesson is simply
  // there.
  const opacity = useAnimatedValue(1);
  const translateY = useAnimatedValue(0);
  // Before it is seen: it would stand there for a moment, and then come.
  useLayoutEffect(() => {
    // When isOn goes back to false the values are left alone, and a motion under way runs to its
    // end.
    if (!isOn) return;
    // Both values are put back first, so that each advance starts from the same place, also after
    // an earlier one.
    opacity.setValue(0);
    translateY.setValue(10);
    timing(opacity, { toValue: 1, duration: 220, easing: easeOut }).start();
    spring(translateY, { toValue: 0, friction: 5.2, tension: 88 }).start();
  }, [isOn, opacity, translateY]);
  return <Animated.View style={{ opacity, transform: [{ translateY }] }}>{children}</Animated.View>;
}

/**
 * The sheet lies above the captions and below the dock. The layer takes no touches itself and the
 * backdrop none at all, so a touch beside the card goes through to the call. On a phone the card
 * stands 112 above the bottom edge. The body may shrink, so a long lesson scrolls inside the
 * card's maximum height while the head stays; its margin of -10 and padding of 10 cancel out for
 * the texts.
 */
const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    zIndex: VOICE_IMMERSIVE_LAYERS.projector,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  low: { justifyContent: "flex-end", paddingBottom: 112 },
  middle: { justifyContent: "center" },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: "rgba(2,6,23,0.55)", pointerEvents: "none" },
  card: {
    overflow: "hidden",
    paddingTop: 12,
    paddingHorizontal: 20,
    paddingBottom: 14,
    borderWidth: 1,
    borderRadius: radius.xl,
    // The captions below would shine through the glass.
    backgroundColor: "#081321",
    boxShadow: "0 16px 32px rgba(0,0,0,0.45)",
  },
  head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  label: { fontSize: 10, fontWeight: "700", letterSpacing: 0.8 },
  close: { width: 28, height: 28, marginRight: -6, alignItems: "center", justifyContent: "center" },
  progress: { flexDirection: "row", alignItems: "center", gap: 12, marginTop: 8 },
  track: {
    flex: 1,
    height: 3,
    overflow: "hidden",
    borderRadius: radius.full,
    backgroundColor: "rgba(148,163,184,0.22)",
  },
  fill: { height: 3, borderRadius: radius.full },
  count: { fontVariant: ["tabular-nums"] },
  // The band of a point that was just mastered reaches beyond the texts.
  body: { flexGrow: 0, flexShrink: 1, marginTop: 14, marginHorizontal: -10, paddingHorizontal: 10 },
});
