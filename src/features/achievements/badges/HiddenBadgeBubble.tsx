import { useEffect, useState } from "react";
import { Easing, StyleSheet, View } from "react-native";
import Svg, { Circle, Ellipse, RadialGradient, Stop } from "react-native-svg";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion, Stops } from "@/ui/moving/loopMotion";
import { clampPercent } from "./catalogue";

const HALF_SWING_MS = 2400;
const STAGGER_MS = 380;
const STAGGERED = 8;
const LIFT = 3;

const PALETTES = {
  dark: {
    body: [
      ["#FFFFFF", 0.2],
      ["#FFFFFF", 0.05],
      ["#FFFFFF", 0.015],
    ],
    wall: ["#38BDF8", 0.12],
    rim: "rgba(186, 230, 253, 0.24)",
    dot: 0.32,
    water: "rgba(56, 189, 248, 0.34)",
    waterLine: "rgba(224, 242, 254, 0.6)",
    mark: "rgba(203, 213, 225, 0.55)",
  },
  light: {
    body: [
      ["#FFFFFF", 0.8],
      ["#E0F2FE", 0.26],
      ["#BAE6FD", 0.15],
    ],
    wall: ["#0EA5E9", 0.1],
    rim: "rgba(14, 165, 233, 0.16)",
    dot: 0.9,
    water: "rgba(56, 189, 248, 0.3)",
    waterLine: "rgba(255, 255, 255, 0.9)",
    mark: "rgba(2, 132, 199, 0.45)",
  },
} as const;
const GLINT = 0.6;

const ease = Easing.inOut(Easing.ease);
/** Up and down again, each half with its own ease. */
const BOB: LoopMotion = {
  translateY: Array.from({ length: 21 }, (_, index) => {
    const at = index / 20;
    return [at, -LIFT * ease(at <= 0.5 ? 2 * at : 2 - 2 * at)] as const;
  }) satisfies Stops,
};

interface HiddenBadgeBubbleProps {
  /** 0 to 100: so high the water stands. */
  progress: unknown;
  /** Its place among its neighbours, who swing out of step. */
  delayIndex: number;
  /** Every bubble on a screen has its own. */
  uid: string;
}

/** Stands in the place of a hidden badge that is still to be found. */
export function HiddenBadgeBubble({ progress, delayIndex, uid }: HiddenBadgeBubbleProps) {
  const isBobbing = useBobbing(delayIndex);
  const bubble = <Bubble percent={clampPercent(progress)} uid={uid} />;
  return (
    <View style={styles.slot}>
      {isBobbing ? (
        <Loop duration={2 * HALF_SWING_MS} motion={BOB} style={styles.bubble}>
          {bubble}
        </Loop>
      ) : (
        <View style={styles.bubble}>{bubble}</View>
      )}
    </View>
  );
}

function useBobbing(delayIndex: number): boolean {
  const reduceMotion = useReduceMotion();
  const [isBobbing, setIsBobbing] = useState(false);
  useEffect(() => {
    if (reduceMotion) return;
    const timer = setTimeout(() => setIsBobbing(true), (delayIndex % STAGGERED) * STAGGER_MS);
    return () => {
      clearTimeout(timer);
      setIsBobbing(false);
    };
  }, [reduceMotion, delayIndex]);
  return isBobbing;
}

function Bubble({ percent, uid }: { percent: number; uid: string }) {
  const { isDark } = useTheme();
  const { body, wall, rim, dot, water, waterLine, mark } = PALETTES[isDark ? "dark" : "light"];
  const [bodyId, wallId, glintId] = ["body", "wall", "glint"].map((part) => `hbb-${part}-${uid}`);
  return (
    <View style={styles.clip}>
      {percent > 0 && (
        <View style={[styles.water, { height: `${percent}%`, backgroundColor: water }]}>
          <View style={{ height: 1.5, backgroundColor: waterLine }} />
        </View>
      )}
      <Svg width="100%" height="100%" viewBox="0 0 60 60" style={[StyleSheet.absoluteFill]}>
        <RadialGradient id={bodyId} cx="32%" cy="26%" r="72%" fx="32%" fy="26%">
          {body.map(([color, opacity], index) => (
            <Stop
              key={color + opacity}
              offset={[0, 0.42, 1][index]}
              stopColor={color}
              stopOpacity={opacity}
            />
          ))}
        </RadialGradient>
        <RadialGradient id={wallId} cx="74%" cy="78%" r="58%" fx="74%" fy="78%">
          <Stop offset={0} stopColor={wall[0]} stopOpacity={wall[1]} />
          <Stop offset={1} stopColor={wall[0]} stopOpacity={0} />
        </RadialGradient>
        <RadialGradient id={glintId} cx="50%" cy="50%" r="50%" fx="50%" fy="50%">
          <Stop offset={0} stopColor="#FFFFFF" stopOpacity={GLINT} />
          <Stop offset={1} stopColor="#FFFFFF" stopOpacity={0} />
        </RadialGradient>
        <Circle cx={30} cy={30} r={29.5} fill={`url(#${bodyId})`} stroke={rim} strokeWidth={1} />
        <Circle cx={30} cy={30} r={29.5} fill={`url(#${wallId})`} />
        <Ellipse
          cx={17.5}
          cy={14.5}
          rx={8.5}
          ry={5.5}
          fill={`url(#${glintId})`}
          transform="rotate(-24 17.5 14.5)"
        />
        <Circle cx={43} cy={43} r={2.4} fill="#FFFFFF" fillOpacity={dot} />
      </Svg>
      <Text aria-hidden allowFontScaling={false} style={[styles.mark, { color: mark }]}>
        ?
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { width: "100%", aspectRatio: 1, alignItems: "center", justifyContent: "center" },
  bubble: { width: "78%", aspectRatio: 1 },
  clip: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 999,
    overflow: "hidden",
  },
  water: { position: "absolute", right: 0, bottom: 0, left: 0 },
  mark: { fontFamily: "serif", fontSize: 16, fontWeight: "700", fontStyle: "italic" },
});
