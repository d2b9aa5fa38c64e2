/*
 * Presents the last week as a dialog card: days checked in, a row of dots, tiles with figures, a
 * summary, chips and two ways out. One decision about motion, made on opening, goes to every part.
 * The entrance, the dots with their counter, the tiles and the badges then run on separate delays
 * from mounting, so changing one delay means checking it against the others. The claim to a
 * celebration is made first, and its result decides on haptic and burst. Both buttons share one
 * lock, so the card closes only once.
 */
import { useRef, useState } from "react";
import { Animated, ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import { tierForWeight } from "@/features/progress/celebrations/rules";
import {
  celebrationHaptic,
  claimCelebrationWeight,
  emitCelebration,
} from "@/features/progress/celebrations/service";
import { useClosing, useMovesFromStart } from "@/features/progress/celebrations/useClosing";
import { useSteps } from "@/features/progress/celebrations/useSteps";
import { Wash } from "@/features/progress/celebrations/Wash";
import { type WeeklyCard, weeklyCardWeight } from "@/features/progress/celebrations/weeklyCard";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { measureInWindow } from "@/platform/measure";
import { navigationRef } from "@/routes";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { DialogView } from "@/ui/sheets/DialogView";
import { KpiTile } from "./KpiTile";
import { useCardMotion } from "./useCardMotion";
import { dotDelay, WeekDots } from "./WeekDots";
import { chipText, numberFormat, weeklySummary } from "./weeklyTexts";

interface WeeklyCelebrationCardProps {
  card: WeeklyCard;
  /** Once, when the card is done. */
  onClose: () => void;
}

/** Looks back on the learner's last week. */
export function WeeklyCelebrationCard({ card, onClose }: WeeklyCelebrationCardProps) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();
  const animate = useMovesFromStart();
  const motion = useCardMotion(animate);
  const view = useRef<View>(null);
  // Kept within the seven dots there are. The story below also gets the raw count, as the weight
  // of the week is judged by that.
  const days = Math.min(7, Math.max(0, card.checkinDays));
  const lit = useWeekStory(card.checkinDays, days, animate, view);
  // Without motion there is no leaving animation, and the card closes on the press itself.
  const { close, closeAtOnce } = useClosing(onClose, animate ? motion.leave : undefined);
  // Navigates first and closes right after, without the leaving motion. If navigation isn't ready
  // the card still closes. After a press on the other button this one does nothing, even while the
  // card is still leaving.
  const openReport = closeAtOnce(() => {
    if (navigationRef.isReady()) navigationRef.navigate("WeeklyReport", { weekOffset: 1 });
  });

  const format = numberFormat(locale);
  const summary = weeklySummary(card, t, format);
  // Only tiles with a gain count for the order of the badges, so a tile without one leaves no gap
  // in the rhythm. The filter keeps the same objects, which is why `indexOf` can find an item's
  // place further down; for an item without a gain it gives -1, but that tile shows no badge.
  const gains = card.items.filter(({ delta }) => delta !== null);
  // Tile badges and chips form one sequence. With two gains the badges pop at 1700 and 1790 ms,
  // and the chips, of which at most two are shown, follow at 1880 and 1970 ms.
  const badgeDelay = (place: number) => 1700 + 90 * place;
  return (
    <DialogView aria-label={t("celebration_weekly_tag")}>
      <Animated.View style={[styles.scrim, { opacity: motion.scrim }]} />
      <ScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[
          styles.place,
          { paddingTop: insets.top + spacing.md, paddingBottom: insets.bottom + spacing.md },
        ]}
      >
        <Animated.View ref={view} style={[styles.card, card.fullWeek && styles.fullCard, motion.card]}>
          {card.fullWeek && (
            <View style={styles.wash}>
              <Wash share={0.42} bands={10} />
            </View>
          )}
          <View style={styles.top}>
            <Text
              size="xs"
              weight="bold"
              accessibilityRole="header"
              style={[styles.tag, card.fullWeek && styles.fullTag]}
            >
              {t("celebration_weekly_tag")}
            </Text>
            <Text size="xs" color="textSecondary" style={styles.figures}>
              {card.weekRange}
            </Text>
          </View>
          <View style={styles.hero}>
            <Text aria-hidden style={styles.flame}>
              🔥
            </Text>
            <Text style={styles.days}>{lit}</Text>
            <Text size="sm" color="textSecondary">
              {t("celebration_weekly_checkin_label")}
            </Text>
          </View>
          <WeekDots days={days} isFull={card.fullWeek} animate={animate} />
          <View style={styles.tiles}>
            {card.items.map((item, index) => (
              <KpiTile
                key={item.key}
                item={item}
                index={index}
                badgeDelay={badgeDelay(gains.indexOf(item))}
                animate={animate}
                format={format}
              />
            ))}
          </View>
          {summary ? (
            <Animated.View style={motion.summary}>
              <Text size="sm" color="gray700" lineFactor={1.5}>
                {summary}
              </Text>
            </Animated.View>
          ) : null}
          {card.chips.length > 0 && (
            <View style={styles.chips}>
              {card.chips.slice(0, 2).map((chip, index) => (
                <PopIn
                  key={chip.kind}
                  animate={animate}
                  delay={badgeDelay(gains.length + index)}
                  duration={380}
                  from={0.2}
                  peak={1.3}
                  style={styles.chip}
                >
                  <Text size="xs" weight="bold" color="wordHighlightText">
                    {chipText(chip, t, format)}
                  </Text>
                </PopIn>
              ))}
            </View>
          )}
          <View>
            <AnalyticsPressable
              accessibilityRole="button"
              onPress={openReport}
              style={dimsWhenPressed(styles.report, 0.85)}
            >
              <ControlText style={styles.reportText}>{t("celebration_weekly_cta")}</ControlText>
            </AnalyticsPressable>
            <AnalyticsPressable
              accessibilityRole="button"
              onPress={close}
              style={dimsWhenPressed(styles.ok, 0.85)}
            >
              <ControlText style={styles.okText}>{t("celebration_ok")}</ControlText>
            </AnalyticsPressable>
          </View>
        </Animated.View>
      </ScrollView>
    </DialogView>
  );
}

/** Counts the days as they light up, and celebrates as much as the week deserves. Returns the days so far. */
function useWeekStory(
  checkinDays: number,
  days: number,
  animate: boolean,
  card: React.RefObject<View | null>,
): number {
  // Without motion the final number is there from the first render, and no step changes it.
  const [lit, setLit] = useState(animate ? 0 : days);
  const tier = useRef<ReturnType<typeof tierForWeight>>(null);
  // Leaves the tier empty if the week has no weight, and then nothing is claimed either. What
  // `celebrate` gets is the tier for the weight returned by the claim, which needn't be the weight
  // asked for.
  function claim() {
    const weight = weeklyCardWeight(checkinDays);
    tier.current = weight && tierForWeight(claimCelebrationWeight(weight));
  }
  // The haptic comes with or without motion; the burst needs motion and a card that can be
  // measured.
  function celebrate() {
    const granted = tier.current;
    if (!granted) return;
    celebrationHaptic(granted);
    if (!animate) return;
    // Measured only now, since the burst needs the card's place in the window. It starts from the
    // middle of the width, 40 below the top edge: a card at left 20 and top 200 with a width of
    // 350 gives x 195 and y 240. A width of 0 offers no usable place, so no burst is sent.
    measureInWindow(card.current, (left, top, width) => {
      const origin = { x: left + width / 2, y: top + 40 };
      if (width > 0) {
        emitCelebration({ tier: granted, origin, palette: granted === "T3" ? "gold" : undefined });
      }
    });
  }
  // One step for each lit dot, and none without motion, as the counter then already stands at its
  // end.
  const dots = animate ? Array.from({ length: days }, (_, index) => index) : [];
  // Three days make the counter 1 at 420 ms, 2 at 530 and 3 at 640, just as the dots start to pop.
  // Each step has its own timer, so the celebration at 450 ms may stand before the dots in the
  // list. The claim must stay ahead of `celebrate`: without motion both are due at 0 ms and run in
  // list order.
  useSteps([
    [0, claim],
    [animate ? 450 : 0, celebrate],
    ...dots.map((index) => [dotDelay(index), () => setLit(index + 1)] as const),
  ]);
  return lit;
}

/**
 * `place` grows to the full height, so a short card is centred while a tall one scrolls. The wash
 * has the card's radius and clips itself, because the card doesn't clip its children, and it takes
 * no touches.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    scrim: { ...StyleSheet.absoluteFill, backgroundColor: "rgba(15,23,42,0.42)" },
    place: {
      flexGrow: 1,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.sm + 4,
    },
    card: {
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetConfirm,
      gap: 16,
      padding: 20,
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
      boxShadow: "0 24px 24px rgba(0,0,0,0.28)",
    },
    fullCard: { borderWidth: StyleSheet.hairlineWidth, borderColor: colors.warningBorder },
    wash: {
      ...StyleSheet.absoluteFill,
      overflow: "hidden",
      borderRadius: radius.xl,
      pointerEvents: "none",
    },
    top: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: spacing.sm },
    tag: {
      paddingHorizontal: 10,
      paddingVertical: 4,
      borderRadius: radius.full,
      overflow: "hidden",
      color: colors.accentDark,
      backgroundColor: colors.accentSubtle,
    },
    fullTag: { color: colors.warningText, backgroundColor: colors.warningBorder },
    figures: { fontVariant: ["tabular-nums"] },
    hero: { flexDirection: "row", alignItems: "baseline", justifyContent: "center", gap: 6 },
    flame: { fontSize: 28 },
    days: {
      fontSize: 34,
      fontWeight: "900",
      fontVariant: ["tabular-nums"],
      color: colors.achievementsStreakFlame,
    },
    tiles: { flexDirection: "row", flexWrap: "wrap", gap: 7 },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      paddingHorizontal: 10,
      paddingVertical: 5,
      borderRadius: radius.full,
      backgroundColor: colors.wordHighlight,
    },
    report: {
      minHeight: 42,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.full,
      backgroundColor: colors.accent,
    },
    reportText: { fontSize: 15, fontWeight: "600", color: colors.onAccent },
    ok: { minHeight: 32, alignItems: "center", justifyContent: "center", marginTop: spacing.sm },
    okText: { fontSize: 14, fontWeight: "600", color: colors.textSecondary },
  });
