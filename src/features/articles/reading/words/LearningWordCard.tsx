import Check from "lucide-react-native/icons/check";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { basicMeaning, joinMeanings, parseDefinition } from "@/features/words/definition";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { HIT_SLOP_ICON_36 } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { spring, timing, useAnimatedValue } from "@/ui/motion";
import { Loop } from "@/ui/moving/Loop";
import { type LoopMotion, thereAndBack } from "@/ui/moving/loopMotion";
import type { MarkState } from "./wordVisit";

interface LearningWordCardProps {
  word: string;
  definition: string;
  /** It has just been added: the card arrives. */
  isFresh: boolean;
  markState: MarkState;
  onMarkMastered: (word: string) => void;
}

/** A word of the text that is being learned, and the way to say that it is known by now. */
export function LearningWordCard(props: LearningWordCardProps) {
  const { word, definition, isFresh, markState } = props;
  const styles = useThemedStyles(createStyles);
  const meaning = parseDefinition(basicMeaning({ translate: definition, definition: "" }))
    .map(({ pos, meanings }) => `${pos} ${joinMeanings(meanings)}`.trim())
    .join("  ");
  return (
    <Animated.View style={[styles.card, useArrivalAndFarewell(isFresh, markState === "mastered")]}>
      <View style={styles.texts}>
        <Text weight="semibold">{word}</Text>
        {meaning ? (
          <Text size="sm" color="textSecondary" numberOfLines={2} lineFactor={1.45}>
            {meaning}
          </Text>
        ) : null}
      </View>
      <MarkAction {...props} />
    </Animated.View>
  );
}

function MarkAction({ word, markState, onMarkMastered }: LearningWordCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();

  if (markState === "loading") {
    const badge = (
      <View style={styles.action}>
        <Spinner size="small" />
        <ControlText style={styles.actionText}>{t("core_loading")}</ControlText>
      </View>
    );
    return reduceMotion ? (
      badge
    ) : (
      <Loop duration={840} motion={PULSE}>
        {badge}
      </Loop>
    );
  }
  if (markState === "mastered") {
    return (
      <LiveView style={[styles.action, styles.done]}>
        <GrowingCheck />
        <ControlText style={[styles.actionText, { color: colors.onAccent }]}>{t("core_done")}</ControlText>
      </LiveView>
    );
  }
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${t("core_mark_as_mastered")}: ${word}`}
      hitSlop={HIT_SLOP_ICON_36}
      onPress={() => onMarkMastered(word)}
      style={({ pressed }) => [styles.action, pressed && styles.pressed]}
    >
      <CircleCheck size={16} color={colors.accentDark} />
      <ControlText style={styles.actionText}>{t("core_mark_as_mastered")}</ControlText>
    </AnalyticsPressable>
  );
}

function GrowingCheck() {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const scale = useAnimatedValue(0.35);
  useEffect(() => {
    if (reduceMotion) scale.setValue(1);
    else spring(scale, { toValue: 1, tension: 220, friction: 10 }).start();
  }, [scale, reduceMotion]);
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <Check size={16} strokeWidth={3} color={colors.onAccent} />
    </Animated.View>
  );
}

/** A new card rises into the list; one that is learned fades out of it, once its check was seen. */
function useArrivalAndFarewell(isFresh: boolean, isLearned: boolean) {
  const reduceMotion = useReduceMotion();
  const isMoving = isFresh && !reduceMotion;
  const arrival = useAnimatedValue(isMoving ? 0 : 1);
  const size = useAnimatedValue(isMoving ? 0.985 : 1);
  const farewell = useAnimatedValue(0);

  useEffect(() => {
    const motion = Animated.parallel([
      timing(arrival, { toValue: 1, duration: 220 }),
      spring(size, { toValue: 1, tension: 180, friction: 14 }),
    ]);
    motion.start();
    return () => motion.stop();
  }, [arrival, size]);
  useEffect(() => {
    if (!isLearned || reduceMotion) return;
    const motion = timing(farewell, { toValue: 1, duration: 280, delay: 380 });
    motion.start();
    return () => motion.stop();
  }, [farewell, isLearned, reduceMotion]);

  const between = (value: Animated.Value, from: number, to: number) =>
    value.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  return {
    opacity: Animated.multiply(arrival, between(farewell, 1, 0)),
    transform: [
      { translateY: Animated.add(between(arrival, 14, 0), between(farewell, 0, -8)) },
      { scale: Animated.multiply(size, between(farewell, 1, 0.96)) },
    ],
  };
}

const PULSE: LoopMotion = { scale: thereAndBack(1, 0.92) };

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 2 },
    action: {
      minHeight: 36,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 12,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    pressed: { opacity: 0.85, transform: [{ scale: 0.97 }] },
    done: { backgroundColor: colors.accent },
    actionText: {
      fontSize: 13,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
