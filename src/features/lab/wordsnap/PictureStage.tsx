/*
 * Shows the picture being asked about as a photograph on a gradient stage, with the hint under it
 * and up to two blank photographs behind it for the words still to come. PictureStage holds no
 * state: item, verdict and countdown come from its parent. A change of countdown makes the
 * Viewfinder corners pulse, and a correct verdict mounts a Stamp that springs into place. Both
 * animations take the reduced motion setting into account.
 */
import Check from "lucide-react-native/icons/check";
import { useEffect } from "react";
import { Animated, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import type { WordSnapItem } from "./packs";
import type { WordSnapVerdict } from "./round";
import { Snapshot, WordSnapVisual } from "./Snapshot";

interface PictureStageProps {
  item: WordSnapItem;
  /** after this one */
  wordsLeft: number;
  /**
   * Undefined until there is a result to show; only "correct" changes the stage, by adding the
   * stamp.
   */
  verdict?: WordSnapVerdict;
  /** Each number is a click of the shutter. */
  countdown: number;
  /**
   * A low window, as the parent measures it: smaller photograph, inset and hint. It is not the
   * isLow of the device class, which is renamed isBeside below.
   */
  isLow: boolean;
}

/** The picture in the viewfinder, with its hint. It stands still while what is below changes. */
export function PictureStage({ item, wordsLeft, verdict, countdown, isLow }: PictureStageProps) {
  const { colors } = useTheme();
  // isBeside means that the answer stands next to the stage, which then fills its share of the
  // row. Otherwise the stage takes 41 percent of the window height, held between 232 and 348: a
  // height of 800 gives 328, 500 gives 232 and 900 gives 348.
  const { height, isLow: isBeside } = useDeviceClass();
  const size = isLow ? 148 : 164;
  // The photographs behind share this frame, so they differ from the front one in their turn
  // alone. The padding follows the size to leave 128 for the picture either way: 164 - 2 * 18 and
  // 148 - 2 * 10. With one word left a single blank lies below, and on the last word none.
  const frame = { size, padding: isLow ? 10 : 18, radius: 26 };
  return (
    <View
      style={[
        styles.stage,
        isBeside ? styles.beside : { minHeight: Math.min(348, Math.max(232, 0.41 * height)) },
      ]}
    >
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%">
          <LinearGradient id="wordsnap-stage" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={colors.homeHeroBg} />
            <Stop offset="1" stopColor={colors.homeHeroBgDeep} />
          </LinearGradient>
          <Rect width="100%" height="100%" fill="url(#wordsnap-stage)" />
        </Svg>
      </View>
      <Viewfinder countdown={countdown} inset={isLow ? 12 : 18} />
      <View>
        {[-9, 9].slice(0, wordsLeft).map((turn) => (
          <Snapshot key={turn} {...frame} turn={turn} style={styles.below} />
        ))}
        <Snapshot {...frame} turn={-2}>
          <WordSnapVisual item={item} size="question" />
        </Snapshot>
        {verdict === "correct" ? <Stamp key={item.id} /> : null}
      </View>
      <Text
        weight="extrabold"
        align="center"
        color="homeHeroText"
        style={[styles.hint, isLow ? styles.lowHint : styles.highHint]}
      >
        {item.zhHint}
      </Text>
    </View>
  );
}

/**
 * Each entry pins one corner and draws the two borders that meet there. It is applied after the
 * shared corner style, which gives the size.
 */
const CORNERS: ViewStyle[] = [
  { top: 0, left: 0, borderTopWidth: 3, borderLeftWidth: 3, borderTopLeftRadius: 10 },
  { top: 0, right: 0, borderTopWidth: 3, borderRightWidth: 3, borderTopRightRadius: 10 },
  { bottom: 0, left: 0, borderBottomWidth: 3, borderLeftWidth: 3, borderBottomLeftRadius: 10 },
  { bottom: 0, right: 0, borderBottomWidth: 3, borderRightWidth: 3, borderBottomRightRadius: 10 },
];

/** Its corners close in for a moment with every number of the countdown. */
function Viewfinder({ countdown, inset }: { countdown: number; inset: number }) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const closing = useAnimatedValue(0);
  useEffect(() => {
    // Zero means that no countdown is running, so the corners stay open.
    if (countdown === 0 || reduceMotion) return;
    // Jumps to fully closed first, so a pulse has its whole way to go even if the one before was
    // stopped halfway.
    closing.setValue(1);
    const opening = timing(closing, { toValue: 0, duration: 320, easing: easeOut });
    opening.start();
    // Runs before the next pulse and on unmount, so two timings never drive the same value at
    // once.
    return () => opening.stop();
  }, [countdown, reduceMotion, closing]);
  // Closed is 1 and draws at 0.976: a finder 300 wide shrinks by 7.2, or 3.6 on either side.
  const scale = closing.interpolate({ inputRange: [0, 1], outputRange: [1, 0.976] });
  return (
    <Animated.View aria-hidden style={[styles.finder, { inset, transform: [{ scale }] }]}>
      {CORNERS.map((corner, place) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: there are always four
          key={place}
          style={[styles.corner, { borderColor: colors.homeHeroText }, corner]}
        />
      ))}
    </Animated.View>
  );
}

/**
 * The spring starts on mount. The parent keys the stamp by item id, so a correct answer to another
 * word mounts a new one and plays it again.
 */
function Stamp() {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  // Starts enlarged and settles at 1. With reduced motion it starts at 1 already, which leaves the
  // spring no distance to move.
  const scale = useAnimatedValue(reduceMotion ? 1 : 1.4);
  useEffect(() => {
    spring(scale, { toValue: 1, friction: 5, tension: 120 }).start();
  }, [scale]);
  return (
    <Animated.View
      aria-hidden
      style={[
        styles.stamp,
        { backgroundColor: colors.accent, borderColor: colors.homeHeroChipBg, transform: [{ scale }] },
      ]}
    >
      <Check size={24} strokeWidth={3.5} color={colors.onAccent} />
    </Animated.View>
  );
}

/**
 * The photographs below are absolute, so the front one alone gives their wrapper its size. The
 * stamp's negative offsets let it hang over the lower right corner of that wrapper.
 */
const styles = StyleSheet.create({
  stage: {
    paddingVertical: 12,
    alignItems: "center",
    justifyContent: "center",
    gap: 20,
    borderRadius: 28,
    borderCurve: "continuous",
    overflow: "hidden",
  },
  beside: { flex: 1, gap: 10 },
  finder: { position: "absolute", opacity: 0.32, pointerEvents: "none" },
  corner: { position: "absolute", width: 26, height: 26 },
  below: { position: "absolute", opacity: 0.55 },
  stamp: {
    position: "absolute",
    right: -14,
    bottom: -10,
    width: 48,
    height: 48,
    borderRadius: 24,
    borderWidth: 4,
    alignItems: "center",
    justifyContent: "center",
  },
  hint: { paddingHorizontal: spacing.xl, textWrap: "balance" } as TextStyle,
  highHint: { fontSize: 26, lineHeight: 34 },
  lowHint: { fontSize: 21, lineHeight: 27 },
});
