/*
 * Drops twenty coloured pieces once over the parent's area. The table of pieces is turned into
 * looks and motions when the module loads, so rendering only hands the finished values to one Loop
 * per piece. Times within a motion are fractions of that piece's own duration.
 */
import { Easing, View } from "react-native";
import { windowSize } from "@/platform/windowSize";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion, Stops } from "@/ui/moving/loopMotion";

/** Left edge in percent, width, height, colour, first turn in degrees, delay, drift, duration. */
const PIECES = [
  [4, 9, 14, "#d9a93f", -22, 0, -14, 1600],
  [12, 7, 7, "#00B86C", 18, 60, 10, 1700],
  [20, 6, 11, "#3B82F6", -10, 120, -8, 1500],
  [28, 8, 8, "#F59E0B", 28, 40, 16, 1800],
  [36, 7, 12, "#00B86C", -30, 180, -12, 1650],
  [44, 6, 6, "#d9a93f", 8, 90, 9, 1550],
  [52, 9, 11, "#3B82F6", 20, 30, -16, 1750],
  [60, 7, 9, "#00B86C", -14, 150, 11, 1600],
  [68, 6, 10, "#F59E0B", 12, 70, -7, 1700],
  [76, 8, 8, "#d9a93f", -26, 200, 13, 1850],
  [84, 7, 13, "#3B82F6", 6, 50, -11, 1580],
  [92, 6, 6, "#00B86C", 24, 130, 8, 1620],
  [8, 5, 10, "#F59E0B", -8, 220, 15, 1900],
  [32, 5, 5, "#3B82F6", 32, 100, -9, 1480],
  [56, 8, 7, "#d9a93f", -16, 160, 6, 1720],
  [80, 6, 12, "#00B86C", 14, 80, -13, 1680],
  [16, 7, 8, "#3B82F6", -20, 240, 12, 1780],
  [48, 9, 9, "#F59E0B", 10, 110, -5, 1820],
  [72, 5, 11, "#d9a93f", -28, 190, 14, 1540],
  [88, 6, 7, "#00B86C", 4, 25, -10, 1760],
] as const;

/**
 * Each curve has 13 stops, as both ends are included. More stops follow the easing more closely.
 */
const SAMPLES = 12;

/** A curve from one value to another, within a part of the time. */
const curve = (
  easing: (at: number) => number,
  [from, to]: [number, number],
  [start, end]: [number, number] = [0, 1],
): Stops =>
  Array.from({ length: SAMPLES + 1 }, (_, index) => {
    // For the fade-out with fadesAt 0.55, index 6 gives at = 0.5: the time is 0.55 + 0.45 × 0.5 =
    // 0.775, and the opacity is 1 - 0.25 = 0.75.
    const at = index / SAMPLES;
    return [start + (end - start) * at, from + (to - from) * easing(at)] as const;
  });

/**
 * A window 800 high gives 440; one 400 high would give 220 and is raised to 280.
 */
const fallDistance = (windowHeight: number) => Math.max(280, Math.round(0.55 * windowHeight));
/**
 * Measured once at load, so a later change of the window's size does not alter the fall.
 */
const FALL = fallDistance(windowSize().height);

const pieces = PIECES.map(([left, width, height, colour, turn, delay, drift, duration]) => {
  // The fade-out starts at about 55% of the time. A piece of 1600 ms is fully visible from 160 /
  // 1600 = 0.1 until 880 / 1600 = 0.55. The two opacity curves must not overlap, or their stops
  // would be out of order.
  const fadesAt = Math.round(0.55 * duration) / duration;
  const motion: LoopMotion = {
    opacity: [
      ...curve(Easing.out(Easing.cubic), [0, 1], [0, 160 / duration]),
      ...curve(Easing.in(Easing.quad), [1, 0], [fadesAt, 1]),
    ],
    translateY: curve(Easing.in(Easing.quad), [-24, FALL + 40]),
    translateX: curve(Easing.inOut(Easing.sin), [0, 2.2 * drift]),
    rotate: [
      [0, turn],
      [1, turn + 320],
    ],
  };
  // Pieces with equal sides become circles, the others slightly rounded strips.
  const borderRadius = width === height ? width / 2 : 2;
  // The left edge also serves as the React key below, so no two pieces may share one.
  const look = { left: `${left}%`, width, height, backgroundColor: colour, borderRadius } as const;
  return { motion, look, delay, duration };
});

/** Falls once. It takes no touches. */
export const Confetti = () => (
  <View
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    style={{ position: "absolute", top: 0, right: 0, bottom: 0, left: 0, pointerEvents: "none" }}
  >
    {pieces.map(({ motion, look, delay, duration }) => (
      <Loop
        key={look.left}
        once
        duration={duration}
        delay={delay}
        motion={motion}
        style={[{ position: "absolute", top: 0 }, look]}
      />
    ))}
  </View>
);
