/*
 * Shows a finished day as a sheet that slides up from the bottom, with stars that pop in, XP lines
 * that count up and a button that closes it. One `animate` flag goes to the sheet's motion, the
 * stars and the rows, so that they all move or all stand still. The scrim and the slide share two
 * animated values, which the entrance drives one way and `leave` the other. The weight in the
 * payload decides whether bursts and the haptic are added.
 */
import { useEffect, useRef } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { burstFrom } from "@/features/progress/celebrations/burstFrom";
import type { PerfectDayPayload } from "@/features/progress/celebrations/celebrationStore";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import { celebrationHaptic, emitCelebration } from "@/features/progress/celebrations/service";
import { useClosing, useMovesFromStart } from "@/features/progress/celebrations/useClosing";
import { useSteps } from "@/features/progress/celebrations/useSteps";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { easeIn, timing, useAnimatedValue } from "@/ui/motion";
import { DialogView } from "@/ui/sheets/DialogView";
import { XpRow } from "./XpRow";

const BIG_BURST_MS = 1300;
/**
 * The stars come at 450, 710 and 970 ms. The last one pops for 420 ms, until 1390, so the big
 * burst at 1300 falls into its final moments.
 */
const starDelay = (index: number) => 450 + 260 * index;

interface PerfectDaySheetProps {
  payload: PerfectDayPayload;
  /** Once, when the sheet has closed. */
  onClose: () => void;
}

/** Every task of the day is done: three stars, and what the day was worth. */
export function PerfectDaySheet({ payload, onClose }: PerfectDaySheetProps) {
  const { taskCount, taskXp, perfectXp, checkinXp, totalXp, weight } = payload;
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  const { width, height } = useWindowSize();
  const animate = useMovesFromStart();
  // A micro sheet keeps its stars, rows and slide, and goes without bursts and the haptic.
  const isRich = weight !== "micro";
  const { scrim, sink, leave } = useSheetMotion(animate);
  // Without motion there is no leave animation to hand over.
  const { close } = useClosing(onClose, animate ? leave : undefined);

  // Reduced motion drops only the burst; the haptic is still asked for.
  function burst() {
    if (!isRich) return;
    if (animate) emitCelebration({ tier: "T2", origin: { x: width / 2, y: height * 0.55 }, palette: "gold" });
    celebrationHaptic("T2");
  }
  // With nothing moving there are no stars to wait for, so the step is due at once.
  useSteps([[animate ? BIG_BURST_MS : 0, burst]]);

  // A check-in or bonus of zero gets no line, while the tasks always have theirs. The rows take
  // their index after this filter, so a hidden line leaves no gap in the timing: without a
  // check-in, tasks and bonus are 0 and 1, and the total is 2.
  const lines = [
    { label: t("celebration_perfect_row_checkin"), value: checkinXp, isShown: checkinXp > 0 },
    { label: t("celebration_perfect_row_tasks"), value: taskXp, isShown: true },
    { label: t("celebration_perfect_row_bonus"), value: perfectXp, isShown: perfectXp > 0 },
  ].filter(({ isShown }) => isShown);
  // The slide is measured in window heights, not in the sheet's own, so a `sink` of 1 puts it out
  // of sight however tall its content is.
  const translateY = sink.interpolate({ inputRange: [0, 1], outputRange: [0, height] });

  return (
    <DialogView aria-label={t("celebration_perfect_sheet_title")}>
      <Animated.View style={[styles.scrim, { opacity: scrim }]} />
      <View style={styles.place}>
        <Animated.View
          style={[styles.sheet, { paddingBottom: bottom + spacing.lg, transform: [{ translateY }] }]}
        >
          <View style={styles.handle} />
          <View style={styles.stars} aria-hidden>
            {[0, 1, 2].map((index) => (
              <Star key={index} index={index} animate={animate} isRich={isRich} />
            ))}
          </View>
          <Text accessibilityRole="header" align="center" style={styles.title}>
            {t("celebration_perfect_sheet_title")}
          </Text>
          <Text align="center" style={styles.subtitle}>
            {t("celebration_perfect_sheet_sub", { count: taskCount })}
          </Text>
          <View style={styles.lines}>
            {lines.map(({ label, value }, index) => (
              <XpRow key={label} label={label} value={value} prefix="+" index={index} animate={animate} />
            ))}
            <XpRow
              label={t("celebration_perfect_row_total")}
              value={totalXp}
              prefix=""
              suffix={t("core_unit_xp")}
              index={lines.length}
              animate={animate}
              total
            />
          </View>
          <PrimaryBar title={t("celebration_ok")} onPress={close} />
        </Animated.View>
      </View>
    </DialogView>
  );
}

/**
 * Without motion both values start where the entrance would have ended, scrim at 1 and sink at 0,
 * so the sheet is in place from its first render and the effect has nothing to do.
 */
function useSheetMotion(animate: boolean) {
  const scrim = useAnimatedValue(animate ? 0 : 1);
  /** 1 is a window below its place. */
  const sink = useAnimatedValue(animate ? 1 : 0);
  useEffect(() => {
    if (!animate) return;
    const enter = Animated.parallel([
      timing(scrim, { toValue: 1, duration: 260 }),
      timing(sink, { toValue: 0, duration: 420, easing: Easing.bezier(0.2, 0.9, 0.3, 1) }),
    ]);
    enter.start();
    // Stops an entrance that is still running when the sheet goes away or a dependency changes.
    return () => enter.stop();
  }, [animate, scrim, sink]);
  // Builds the animation but does not start it; that is up to whoever receives it. It drives the
  // same two values as the entrance, so a sheet closed early leaves from where it is at that
  // moment.
  const leave = () =>
    Animated.parallel([
      timing(scrim, { toValue: 0, duration: 200 }),
      timing(sink, { toValue: 1, duration: 240, easing: easeIn }),
    ]);
  return { scrim, sink, leave };
}

/**
 * The unlit star stays in the row and holds the space, while the lit one pops in on top of it. The
 * lit one is placed absolutely, so its growth to `peak` does not push its neighbours aside.
 */
function Star({ index, animate, isRich }: { index: number; animate: boolean; isRich: boolean }) {
  const styles = useThemedStyles(createStyles);
  const slot = useRef<View>(null);
  // Uses the same delay as the pop below, so that the small burst goes off with its own star. The
  // ref gives the burst its place on the screen.
  useSteps([[starDelay(index), () => animate && isRich && burstFrom(slot, { tier: "T1", palette: "gold" })]]);
  return (
    <View ref={slot} style={styles.slot}>
      <Text style={styles.star}>★</Text>
      <PopIn
        animate={animate}
        delay={starDelay(index)}
        duration={420}
        from={0.2}
        peak={1.5}
        seenAt={0.15}
        style={[styles.slot, styles.over]}
      >
        <Text style={[styles.star, styles.lit]}>★</Text>
      </PopIn>
    </View>
  );
}

/**
 * The star's line height equals the height of the slot, and `over` is laid on top of `slot` with
 * the same size; change them together, or the lit star no longer covers the unlit one.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    scrim: { ...StyleSheet.absoluteFill, backgroundColor: "rgba(15,23,42,0.38)" },
    place: { flex: 1, alignItems: "center", justifyContent: "flex-end" },
    sheet: {
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetPopup,
      paddingTop: 10,
      paddingHorizontal: spacing.lg,
      borderTopLeftRadius: 26,
      borderTopRightRadius: 26,
      backgroundColor: colors.surface,
    },
    handle: { alignSelf: "center", width: 36, height: 4, borderRadius: 2, backgroundColor: colors.border },
    stars: { flexDirection: "row", justifyContent: "center", gap: 10, marginTop: 18, marginBottom: 8 },
    slot: { width: 44, height: 54, alignItems: "center", justifyContent: "center" },
    over: { position: "absolute", top: 0, left: 0 },
    star: { fontSize: 40, lineHeight: 54, color: colors.border },
    lit: { color: "#FBBF24" },
    title: { fontSize: 21, fontWeight: "700" },
    subtitle: { marginTop: 4, fontSize: 13, color: colors.textSecondary },
    lines: { gap: 5, marginVertical: 20 },
  });
