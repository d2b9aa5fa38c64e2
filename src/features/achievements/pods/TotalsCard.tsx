/*
 * Draws the pod's week as a sea with the total above it, a boat on its way to the next milestone,
 * and a button that calls onGoReview. TotalsCard decides whether there is a way to show; without
 * one, card and waterline move up by the same amount. Voyage has to measure its track before it
 * can place the boat, and then sails it there once. Sea lies behind everything and takes no
 * touches. Both ask for reduced motion, which puts the boat in place at once and keeps boat and
 * waves still.
 */
import Flag from "lucide-react-native/icons/flag";
import Zap from "lucide-react-native/icons/zap";
import { useEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";
import type { PodLabels } from "./labels";
import type { PodDetail } from "./records";

interface TotalsCardProps {
  weeklyTotalXp: number;
  milestone: PodDetail["milestone"];
  onGoReview: () => void;
  L: PodLabels;
}

const HEIGHT = 240;
/** What the way to the milestone takes of it. */
const WAY = 80;
/**
 * How far below the card's top the first row of waves lies when there is a way to show. The way's
 * own top of 150 in the styles is set to match, so move them together.
 */
const SEA_TOP = 140;
/**
 * Length of one whole wave, a crest and a trough of 22 each. The drift and the sea's offset to the
 * left both rest on it.
 */
const CREST = 44;
const BOAT = 68;
/** The boat never comes nearer to the card's edge. */
const SHORE = 10;
const SAILING_MS = 700;

/** The pod is one boat: what it has learned together this week, and how far the next flag is. */
export function TotalsCard({ weeklyTotalXp, milestone, onGoReview, L }: TotalsCardProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Besides a missing milestone, this keeps out a next of 0, by which Voyage would divide.
  const hasWay = milestone !== undefined && milestone.next > 0;
  // Height and waterline both lose WAY: 240 and 140 become 160 and 60, so the water stays 100 high
  // either way.
  const height = hasWay ? HEIGHT : HEIGHT - WAY;
  return (
    <View style={[styles.card, { height }]}>
      <Sea top={hasWay ? SEA_TOP : SEA_TOP - WAY} />
      <Text size="sm" style={{ color: colors.homeHeroTextSub }}>
        {L.weeklyTotal}
      </Text>
      <View style={styles.total}>
        <Text style={styles.number}>{weeklyTotalXp.toLocaleString()}</Text>
        <Text size="sm" weight="bold" style={{ color: colors.homeHeroText }}>
          {L.xp}
        </Text>
      </View>
      {hasWay ? <Voyage {...milestone} /> : null}
      <PressableScale
        accessibilityRole="button"
        accessibilityLabel={L.goReview}
        onPress={onGoReview}
        style={styles.buttonPlace}
        containerStyle={styles.button}
      >
        <Zap size={18} color={colors.homeHeroCtaText} fill={colors.homeHeroCtaText} />
        <ControlText numberOfLines={1} adjustsFontSizeToFit style={styles.buttonText}>
          {L.goReview}
        </ControlText>
      </PressableScale>
    </View>
  );
}

/**
 * Pairs of a point in the loop and the angle there. The first and last angles are equal, so the
 * boat does not jerk when the loop starts over.
 */
const ROCKING: LoopMotion = {
  rotate: [
    [0, 0],
    [0.25, 3],
    [0.75, -3],
    [1, 0],
  ],
};

/** The mascot sails to the flag. The number beside it says how far that is. */
function Voyage({ next, nextRemain }: { next: number; nextRemain: number }) {
  const { colors, isDark } = useTheme();
  const trackColor = isDark ? colors.achievementsLevelTrack : colors.homeHeroRoundBtn;
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  // Stays 0 until the first layout, and until then neither tube nor boat is drawn.
  const [width, setWidth] = useState(0);
  const sailed = useAnimatedValue(0);
  const isMeasured = width > 0;
  // Depends on whether the track is measured, not on its width. A resize or a new total moves boat
  // and fill straight to their new place, without a second voyage.
  useEffect(() => {
    if (!isMeasured) return;
    timing(sailed, { toValue: 1, duration: reduceMotion ? 0 : SAILING_MS, easing: easeOut }).start();
  }, [sailed, isMeasured, reduceMotion]);

  // The share already covered, held between 0 and 1. With next 500, nextRemain 125 and a track of
  // 200, it is 0.75 and the fill ends at 150. A remainder above next gives 0, a negative one the
  // full width.
  const end = width * Math.min(1, Math.max(0, (next - nextRemain) / next));
  // Puts the boat's middle over the end of the fill: 150 - 34 = 116. The track begins spacing.md
  // inside the card, so the lower bound leaves the boat SHORE away from the card's edge.
  const harbour = Math.max(SHORE - spacing.md, end - BOAT / 2);
  // Boat and fill read the same value and so stay together. The fill has its final width from the
  // start and slides in from -end to 0, while the tube cuts off what sticks out.
  const along = (to: number) => sailed.interpolate({ inputRange: [0, 1], outputRange: [0, to] });
  return (
    <View style={styles.way}>
      <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.track}>
        {isMeasured ? (
          <>
            <View style={[styles.tube, { backgroundColor: trackColor }]}>
              <Animated.View
                style={[
                  styles.fill,
                  { width: end, transform: [{ translateX: Animated.subtract(along(end), end) }] },
                ]}
              />
            </View>
            <Animated.View style={[styles.boat, { transform: [{ translateX: along(harbour) }] }]}>
              {reduceMotion ? (
                <OrvoPicture name="boat" size={BOAT} />
              ) : (
                <Loop duration={3600} motion={ROCKING} easing="linear">
                  <OrvoPicture name="boat" size={BOAT} />
                </Loop>
              )}
            </Animated.View>
          </>
        ) : null}
      </View>
      <Flag size={15} color={colors.homeHeroText} />
      <Text size="sm" weight="bold" style={{ marginLeft: -4, color: colors.homeHeroText }}>
        {next.toLocaleString()}
      </Text>
    </View>
  );
}

/**
 * Over exactly one CREST the last frame looks like the first, so the restart of the loop cannot be
 * seen. Another distance would make the waves jump.
 */
const drift = (from: number, to: number): LoopMotion => ({
  translateX: [
    [0, from],
    [1, to],
  ],
});

/** Two rows of waves, and water below them. They drift against each other. */
function Sea({ top }: { top: number }) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const row = (at: number, opacity: number) => (
    <Svg width={2000} height={HEIGHT}>
      <Path d={waves(at)} fill={colors.homeHeroCtaBg} opacity={opacity} />
    </Svg>
  );
  // Starts one wave to the left, because the drift shifts a row by up to CREST to the right and
  // would otherwise bare the card's left edge.
  const place = { position: "absolute", top: 0, left: -CREST } as const;
  return (
    <View aria-hidden style={styles.sea}>
      {reduceMotion ? (
        <>
          <View style={place}>{row(top, 0.1)}</View>
          <View style={[place, { left: -CREST / 2 }]}>{row(top + 8, 0.12)}</View>
        </>
      ) : (
        <>
          <Loop duration={14_000} motion={drift(0, CREST)} easing="linear" style={place}>
            {row(top, 0.1)}
          </Loop>
          <Loop duration={10_000} motion={drift(CREST, 0)} easing="linear" style={place}>
            {row(top + 8, 0.12)}
          </Loop>
        </>
      )}
    </View>
  );
}

/**
 * The q draws the first half wave, and each t mirrors the one before, which makes crest and trough
 * take turns. That gives 89 halves of 22, or 1958 in width. V and H then close the shape down to
 * HEIGHT as the water's body.
 */
const waves = (top: number) =>
  `M0 ${top}q${CREST / 4}-6 ${CREST / 2} 0${`t${CREST / 2} 0`.repeat(88)}V${HEIGHT}H0Z`;

/**
 * Used by Sea alone. TotalsCard and Voyage each have a local styles with the themed sheet, which
 * hides this one.
 */
const styles = StyleSheet.create({ sea: { ...StyleSheet.absoluteFill, pointerEvents: "none" } });

/**
 * The card's overflow has to stay hidden: the sea is far wider than the card, and taller when
 * there is no way.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      padding: spacing.md,
      borderRadius: 24,
      overflow: "hidden",
      backgroundColor: colors.homeHeroBg,
    },
    total: { flexDirection: "row", alignItems: "baseline", gap: 6 },
    number: {
      fontSize: 36,
      lineHeight: 44,
      fontWeight: "800",
      color: colors.homeHeroText,
      fontVariant: ["tabular-nums"],
    },
    way: {
      position: "absolute",
      top: 150,
      left: spacing.md,
      right: spacing.md,
      height: 18,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
    },
    track: { flex: 1, height: 8 },
    tube: { height: 8, borderRadius: 4, overflow: "hidden" },
    fill: { height: 8, borderRadius: 4, backgroundColor: colors.homeHeroCtaBg },
    boat: { position: "absolute", left: 0, bottom: 6 },
    buttonPlace: { position: "absolute", left: spacing.md, right: spacing.md, bottom: spacing.md },
    button: {
      height: 48,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: 24,
      backgroundColor: colors.homeHeroCtaBg,
    },
    buttonText: { flexShrink: 1, fontSize: 15, fontWeight: "700", color: colors.homeHeroCtaText },
  });
