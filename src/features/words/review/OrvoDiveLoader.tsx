/*
 * Draws a round scene in which a white mascot bobs in a sea with bubbles and two drifting waves.
 * The motions are constant tables played by Loop, except the waves' drift, which depends on the
 * size. When reduced motion is on, the bubbles are left out and the mascot and waves stand still.
 * Positions and most sizes follow from one size value, so the scene scales as a whole.
 */
import { useEffect, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import Svg, { LinearGradient, Path, Rect, Stop } from "react-native-svg";
import { isReduceMotionOn } from "@/platform/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { ORVO_FILL_D } from "@/ui/drawings/OrvoIcon";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";

/**
 * One crest and one trough take 50 units, so the width of 200 holds four equal waves. The lines
 * down to 44 close the shape into a filled body of water.
 */
const WAVE_PATH_D =
  "M0 24 Q12.5 16 25 24 T50 24 T75 24 T100 24 T125 24 T150 24 T175 24 T200 24 L200 44 L0 44 Z";

/**
 * Both palettes run from top to bottom, the order in which they are taken apart below.
 */
const LIGHT_SEA = ["#cffafe", "#99f6e4", "#34d399"];
const DARK_SEA = ["#1e293b", "#134e4a", "#064e3b"];

/**
 * Each track ends on the value it starts with, so the repeat shows no jump.
 */
const DIVE: LoopMotion = {
  translateY: [
    [0, 9],
    [0.28, -9],
    [0.48, -12],
    [0.7, -4],
    [1, 9],
  ],
  rotate: [
    [0, -10],
    [0.28, 6],
    [0.48, 10],
    [0.7, 4],
    [1, -10],
  ],
  scale: [
    [0, 0.95],
    [0.28, 1.03],
    [0.48, 1.04],
    [0.7, 1],
    [1, 0.95],
  ],
};

/**
 * The opacity is 0 at both ends, which hides the leap from -30 back to 8 when a bubble starts
 * over.
 */
const RISE: LoopMotion = {
  translateY: [
    [0, 8],
    [1, -30],
  ],
  scale: [
    [0, 0.45],
    [1, 1],
  ],
  opacity: [
    [0, 0],
    [0.25, 0.7],
    [1, 0],
  ],
};

/** Places in parts of the window's size. */
const BUBBLES = [
  { left: 0.38, bottom: 0.5, diameter: 6, delayMs: 0 },
  { left: 0.58, bottom: 0.5, diameter: 4, delayMs: 900 },
  { left: 0.48, bottom: 0.46, diameter: 4, delayMs: 1700 },
];

interface OrvoDiveLoaderProps {
  size?: number;
  style?: StyleProp<ViewStyle>;
}

/** The mascot dives in a round window of sea, for as long as something is being prepared. */
export function OrvoDiveLoader({ size = 120, style }: OrvoDiveLoaderProps) {
  const { isDark } = useTheme();
  const isMoving = !useReducedMotionAtStart();
  const [top, middle, bottom] = isDark ? DARK_SEA : LIGHT_SEA;
  // At the default size of 120 this is 50.4, rounded to 50.
  const side = Math.round(0.42 * size);
  const mascot = (
    <Svg width={side} height={side} viewBox="0 0 100 100">
      <Path d={ORVO_FILL_D} fill="#ffffff" fillRule="evenodd" />
    </Svg>
  );
  // Later children are painted over earlier ones: sea, bubbles, mascot, then the waves, which
  // cover the lower part of the mascot when it sinks. The round shape clips whatever reaches
  // beyond it, including the half of each wave layer that is still waiting on the right.
  return (
    <View
      accessibilityRole="progressbar"
      style={[
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          overflow: "hidden",
          alignItems: "center",
          justifyContent: "center",
        },
        style,
      ]}
    >
      <View style={{ position: "absolute" }}>
        <Svg width={size} height={size}>
          <LinearGradient id="dive-sea" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={top} />
            <Stop offset="0.5" stopColor={middle} />
            <Stop offset="1" stopColor={bottom} />
          </LinearGradient>
          <LinearGradient id="dive-glow" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor="#ffffff" stopOpacity={0.4} />
            <Stop offset="1" stopColor="#ffffff" stopOpacity={0} />
          </LinearGradient>
          <Rect width={size} height={size} fill="url(#dive-sea)" />
          <Rect width={size} height={size / 3} fill="url(#dive-glow)" />
        </Svg>
      </View>
      {isMoving
        ? BUBBLES.map(({ left, bottom: above, ...bubble }) => (
            <Bubble key={bubble.delayMs} {...bubble} left={left * size} bottom={above * size} />
          ))
        : null}
      {isMoving ? (
        <Loop duration={2400} easing="easeInOut" motion={DIVE} style={{ pointerEvents: "none" }}>
          {mascot}
        </Loop>
      ) : (
        <View style={{ pointerEvents: "none", transform: [{ translateY: -2 }] }}>{mascot}</View>
      )}
      <WaveLayer size={size} fill="#5eead4" opacity={0.55} durationMs={5000} animate={isMoving} />
      <WaveLayer size={size} fill="#10b981" opacity={0.9} durationMs={3200} animate={isMoving} />
    </View>
  );
}

/**
 * Left and bottom are lengths here, already multiplied by the size: 0.38 of 120 becomes 45.6.
 */
interface BubbleProps {
  left: number;
  bottom: number;
  diameter: number;
  delayMs: number;
}

const Bubble = ({ left, bottom, diameter, delayMs }: BubbleProps) => (
  <Loop
    duration={2600}
    delay={delayMs}
    easing="easeInOut"
    motion={RISE}
    style={{
      position: "absolute",
      left,
      bottom,
      width: diameter,
      height: diameter,
      borderRadius: diameter / 2,
      backgroundColor: "rgba(255,255,255,0.7)",
      pointerEvents: "none",
    }}
  />
);

interface WaveLayerProps {
  size: number;
  fill: string;
  opacity: number;
  durationMs: number;
  animate: boolean;
}

/** Two waves pass in a turn, so that nobody sees where it begins again. */
function WaveLayer({ size, fill, opacity, durationMs, animate }: WaveLayerProps) {
  // Twice as wide as the window, so that it stays covered during the whole drift. At size 120 the
  // 200 by 44 drawing is stretched to 240 by 60.
  const place: ViewStyle = { position: "absolute", left: 0, bottom: 0, width: 2 * size, height: size / 2 };
  const wave = (
    <Svg width={2 * size} height={size / 2} viewBox="0 0 200 44" preserveAspectRatio="none">
      <Path d={WAVE_PATH_D} fill={fill} opacity={opacity} />
    </Svg>
  );
  // The still wave uses the same place as the moving one, so the scene looks alike either way.
  if (!animate) return <View style={place}>{wave}</View>;
  // Moving left by the size is half the layer, or 100 units of the path: exactly two waves. The
  // end therefore looks the same as the start. A path with another wavelength must still fit a
  // whole number of waves into that half.
  const drift: LoopMotion = {
    translateX: [
      [0, 0],
      [1, -size],
    ],
  };
  return (
    <Loop duration={durationMs} motion={drift} style={place}>
      {wave}
    </Loop>
  );
}

/** Asked once: the scene is short, and does not change in the middle. */
function useReducedMotionAtStart(): boolean {
  // False until the answer arrives, so the scene may move briefly before it comes to rest. If the
  // question fails, the value stays false and the scene keeps moving.
  const [isReduced, setIsReduced] = useState(false);
  useEffect(() => {
    // Keeps an answer that arrives after unmounting from setting state.
    let isShown = true;
    isReduceMotionOn().then(
      (isOn) => {
        if (isShown) setIsReduced(isOn);
      },
      () => {},
    );
    return () => {
      isShown = false;
    };
  }, []);
  return isReduced;
}
