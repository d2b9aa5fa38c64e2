/*
 * Fills the screen for a streak milestone: the day count flips to its new value, the last seven
 * weekdays light up in turn, and a burst with a haptic goes with the flip. Whether anything moves
 * is decided once on opening and handed to every animated part, so fade, flip, marks and burst
 * agree. The parts don't wait for each other; they keep time through fixed delays counted from
 * mounting. Closing fades the screen out first and only then tells the parent.
 */
import { useEffect, useRef, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { burstFrom } from "@/features/progress/celebrations/burstFrom";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import {
  type MilestoneSpec,
  streakMilestoneSpec,
  tierForWeight,
} from "@/features/progress/celebrations/rules";
import { celebrationHaptic, claimCelebrationWeight } from "@/features/progress/celebrations/service";
import { useClosing, useMovesFromStart } from "@/features/progress/celebrations/useClosing";
import { useSteps } from "@/features/progress/celebrations/useSteps";
import { Wash } from "@/features/progress/celebrations/Wash";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";
import { DialogView } from "@/ui/sheets/DialogView";
import { FlippingDays } from "./FlippingDays";
import { lastSevenWeekdayKeys } from "./weekStrip";

/**
 * Shared by the flip and the burst, so both begin together. The number then takes 140 ms to turn
 * edge-on, which puts the swap to today's count at about 1040 ms.
 */
const FLIP_MS = 900;
/**
 * Used for a length that has no spec of its own, so such a streak is still celebrated.
 */
const FALLBACK: MilestoneSpec = { weight: "heavy", palette: "dawn" };

/**
 * Lengths with a name of their own, which is put behind the title. For any other length the title
 * stands alone.
 */
const NAMES = new Map<number, MessageKey>([
  [7, "celebration_milestone_7"],
  [30, "celebration_milestone_30"],
  [100, "celebration_milestone_100"],
  [365, "celebration_milestone_365"],
]);

interface StreakMilestoneOverlayProps {
  days: number;
  /** Once, when the overlay has closed. */
  onClose: () => void;
}

/** A streak has grown to a length worth a screen of its own. */
export function StreakMilestoneOverlay({ days, onClose }: StreakMilestoneOverlayProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { top, bottom } = useSafeAreaInsets();
  const animate = useMovesFromStart();
  const number = useRef<View>(null);
  // Worked out once on opening, so a later render, even one past midnight, can't shift the
  // weekdays under marks that are already lit.
  const [weekdays] = useState(() => lastSevenWeekdayKeys(new Date()));
  const opacity = useAnimatedValue(animate ? 0 : 1);
  // Without motion no leaving animation is given, and the press closes at once. With it, `onClose`
  // waits until the fade of 200 ms has finished.
  const { close } = useClosing(
    onClose,
    animate ? () => timing(opacity, { toValue: 0, duration: 200 }) : undefined,
  );
  // Without motion the opacity already starts at 1, so there is nothing to fade in.
  useEffect(() => {
    if (!animate) return;
    const enter = timing(opacity, { toValue: 1, duration: 300 });
    enter.start();
    return () => enter.stop();
  }, [animate, opacity]);
  // Gets the same ref as the flipping number, so the burst can start from there.
  useMilestoneBurst(days, animate, number);

  const name = NAMES.get(days);
  const title = t("celebration_milestone_title", { days });
  // How many circles at the left stay grey, as today is the last one. A streak of 3 gives 4, so
  // indexes 4 to 6 light up at 1100, 1220 and 1340 ms; from 7 days on it is 0 and all of them
  // light up. The clamp keeps the result between 0 and 7.
  const unlit = 7 - Math.min(7, Math.max(0, days));
  return (
    <DialogView aria-label={title}>
      <Animated.View style={[styles.screen, { opacity }]}>
        <Wash share={0.6} bands={16} />
        <View style={[styles.column, { paddingTop: top + spacing.xxl, paddingBottom: bottom + spacing.lg }]}>
          <PopIn animate={animate} delay={150} duration={800} from={0.3} peak={1.3} faint={0.35} seenAt={0.6}>
            <Text aria-hidden style={styles.flame}>
              🔥
            </Text>
          </PopIn>
          <FlippingDays days={days} animate={animate} delay={FLIP_MS} place={number} style={styles.days} />
          <Text accessibilityRole="header" align="center" style={styles.title}>
            {name ? `${title} · ${t(name)}` : title}
          </Text>
          <View style={styles.week}>
            {weekdays.map((weekday, index) => (
              <View key={weekday} style={styles.day}>
                <View style={styles.circle}>
                  <Text style={styles.check}>✓</Text>
                  {index >= unlit && (
                    <PopIn
                      animate={animate}
                      delay={1100 + 120 * (index - unlit)}
                      duration={360}
                      from={0.3}
                      peak={1.3}
                      peakAt={0.2}
                      style={[styles.circle, styles.lit]}
                    >
                      <Text style={[styles.check, styles.litCheck]}>✓</Text>
                    </PopIn>
                  )}
                </View>
                <Text style={styles.weekday}>{t(weekday)}</Text>
              </View>
            ))}
          </View>
          <View style={styles.button}>
            <PrimaryBar title={t("celebration_milestone_cta")} onPress={close} />
          </View>
        </View>
      </Animated.View>
    </DialogView>
  );
}

/** As big as the day still allows, out of the number as it turns. */
function useMilestoneBurst(days: number, animate: boolean, number: React.RefObject<View | null>) {
  const { weight, palette } = streakMilestoneSpec(days) ?? FALLBACK;
  // Carries the tier from the claiming step to the celebrating one. It is a ref because nothing on
  // screen depends on it.
  const tier = useRef<ReturnType<typeof tierForWeight>>(null);
  // Without a tier there is neither burst nor haptic. With reduced motion only the burst is left
  // out; the haptic still comes.
  function celebrate() {
    if (!tier.current) return;
    if (animate) burstFrom(number, { tier: tier.current, palette });
    celebrationHaptic(tier.current);
  }
  // The claim has to stand first. Without motion both steps are due at 0 ms, and timers with the
  // same delay fire in the order they were set, so `celebrate` still finds the tier.
  useSteps([
    [0, () => (tier.current = tierForWeight(claimCelebrationWeight(weight)))],
    [animate ? FLIP_MS : 0, celebrate],
  ]);
}

/**
 * `lit` is used on top of `circle`, from which it takes its size, and lies exactly over the grey
 * one. The automatic top margin of `button` takes up the free height and pushes it to the bottom
 * of the column.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    screen: { ...StyleSheet.absoluteFill, backgroundColor: colors.surface },
    column: {
      flex: 1,
      alignSelf: "center",
      alignItems: "center",
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetPopup,
      paddingHorizontal: spacing.lg,
    },
    flame: { fontSize: 76, lineHeight: 96 },
    days: {
      fontSize: 64,
      lineHeight: 76,
      fontWeight: "900",
      fontVariant: ["tabular-nums"],
      color: colors.achievementsStreakFlame,
    },
    title: { fontSize: 16, fontWeight: "700", color: colors.warningText },
    week: { flexDirection: "row", gap: 7, marginTop: 22 },
    day: { alignItems: "center", gap: 5 },
    circle: {
      width: 28,
      height: 28,
      borderRadius: 14,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.controlFill,
    },
    lit: { position: "absolute", top: 0, left: 0, backgroundColor: colors.warning },
    check: { fontSize: 13, fontWeight: "700", color: colors.textTertiary },
    litCheck: { color: colors.surface },
    weekday: { fontSize: 11, color: colors.textTertiary },
    button: { width: "100%", marginTop: "auto" },
  });
