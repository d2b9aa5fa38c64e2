import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";
import { useGliding } from "./useGliding";

interface PortholeProps {
  size: number;
  /** How high the sea stands. */
  percent: number;
}

const CREST = 6;

/** A round window to the sea, which rises with the day's work. */
export function Porthole({ size, percent }: PortholeProps) {
  const { colors, isDark } = useTheme();
  const level = useGliding(percent) / 100;
  const [air, back, front] = isDark
    ? ["#12201B", "#0F3B2B", "#0E4D39"]
    : [colors.accentFaint, "#D2F1E3", colors.accentLight];
  // The crests go under at the bottom and over the top.
  const top = (1 - level) * (size + CREST) - CREST;
  return (
    <View
      aria-hidden
      style={[styles.window, { width: size, height: size, borderRadius: size / 2, backgroundColor: air }]}
    >
      {level > 0 ? (
        <>
          <Wave size={size} top={top - CREST} color={back} duration={7000} begins={0.5} />
          <Wave size={size} top={top} color={front} duration={5000} begins={0} />
        </>
      ) : null}
    </View>
  );
}

interface WaveProps {
  size: number;
  top: number;
  color: string;
  duration: number;
  /** Which part of a wave stands at the left edge. */
  begins: number;
}

function Wave({ size, top, color, duration, begins }: WaveProps) {
  const stands = useReduceMotion();
  const quarter = size / 4;
  const crest = `q${quarter} ${-2 * CREST} ${2 * quarter} 0 t${2 * quarter} 0`;
  const water = (
    <Svg width={3 * size} height={size + 2 * CREST}>
      <Path d={`M0 ${CREST} ${crest} ${crest} ${crest} V${size + 2 * CREST} H0 Z`} fill={color} />
    </Svg>
  );
  const place = [styles.wave, { top, left: -begins * size }];
  return stands ? (
    <View style={place}>{water}</View>
  ) : (
    <View style={place}>
      <Loop duration={duration} motion={driftOf(size)}>
        {water}
      </Loop>
    </View>
  );
}

const drifts = new Map<number, LoopMotion>();

/** One for each size: a new one would begin anew. */
function driftOf(size: number): LoopMotion {
  const drift = drifts.get(size) ?? {
    translateX: [
      [0, 0],
      [1, -size],
    ],
  };
  drifts.set(size, drift);
  return drift;
}

const styles = StyleSheet.create({
  window: { overflow: "hidden" },
  wave: { position: "absolute" },
});
