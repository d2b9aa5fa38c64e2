import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Svg, { Circle, G, LinearGradient, Path, Rect, Stop } from "react-native-svg";
import { lightColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { LOGO_MARK } from "@/ui/drawings/brandArt";
import { SHARK_FIN_D } from "@/ui/drawings/SharkFinIcon";
import { easeInOut, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { FLOAT_LINE, LIGHTHOUSE, SEA_HEIGHT, stepsOfWay, WAVES, wave } from "./lighthouse";

interface LighthouseWayProps {
  width: number;
  /** How large a unit is drawn. */
  scale: number;
  progress: number;
  difficulty: number;
  target: number;
  isLearned: boolean;
}

const INK = lightColors.homeHeroText;

/**
 * The way of a word: Orvo swims to the lighthouse, a float for each step. The steps that the word's difficulty has
 * added have a fin until he has passed them, and when the word is learned the light goes on. It says nothing new, so
 * screen readers skip it.
 */
export function LighthouseWay({ width, scale, progress, difficulty, target, isLearned }: LighthouseWayProps) {
  const { isDark, colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const rising = useAnimatedValue(0);
  const leaping = useAnimatedValue(isLearned ? 1 : 0);
  useEffect(() => {
    timing(rising, { toValue: 1, duration: reduceMotion ? 0 : 400, easing: easeOut }).start();
  }, [rising, reduceMotion]);
  useEffect(() => {
    const duration = reduceMotion ? 0 : 900;
    timing(leaping, { toValue: isLearned ? 1 : 0, duration, easing: easeInOut }).start();
  }, [leaping, isLearned, reduceMotion]);

  const units = width / scale;
  const steps = stepsOfWay(units, target);
  const reached = Math.min(Math.max(0, progress), target);
  const passed = isLearned ? target : reached;
  const from = steps[reached] ?? 0;
  const rest = ((steps[target] ?? 0) - from) * scale;
  const [back, middle, front] = isDark ? DARK_WAVES : LIGHT_WAVES;
  const sea = { width, height: SEA_HEIGHT * scale, viewBox: `0 0 ${units} ${SEA_HEIGHT}` };

  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" pointerEvents="none" style={sea}>
      <View style={styles.layer}>
        <Svg {...sea}>
          <Path d={wave(units, WAVES.back, 12)} fill={back} />
          <Lighthouse x={units - LIGHTHOUSE.fromRight} />
          {steps.map((x, step) =>
            step > target - difficulty && step > passed ? (
              <Path
                key={x}
                d={SHARK_FIN_D}
                fill={isDark ? "#7C9C91" : "#6F9488"}
                stroke={INK}
                strokeWidth={6}
                transform={`translate(${x - 13.8} 47.5) scale(0.27)`}
              />
            ) : null,
          )}
        </Svg>
      </View>
      <Animated.View
        style={[
          styles.layer,
          { opacity: leaping.interpolate({ inputRange: [0, 0.75, 1], outputRange: [0, 0, 1] }) },
        ]}
      >
        <Svg {...sea}>
          <Light x={units - LIGHTHOUSE.fromRight} />
        </Svg>
      </Animated.View>
      <Animated.View
        style={[
          styles.layer,
          {
            transform: [
              { translateX: leaping.interpolate({ inputRange: [0, 1], outputRange: [0, rest] }) },
              { translateY: rising.interpolate({ inputRange: [0, 1], outputRange: [60 * scale, 0] }) },
              {
                translateY: leaping.interpolate({
                  inputRange: [0, 0.5, 1],
                  outputRange: [0, -26 * scale, 0],
                }),
              },
            ],
          },
        ]}
      >
        <Svg {...sea}>
          <Orvo x={from} />
        </Svg>
      </Animated.View>
      <View style={styles.layer}>
        <Svg {...sea}>
          <Path d={wave(units, WAVES.middle, 40)} fill={middle} />
          <Path d={wave(units, WAVES.front, 0)} fill={front} />
          <Path d={`M0 ${FLOAT_LINE}H${steps[target]}`} stroke={colors.accentDark} strokeOpacity={0.45} />
          {steps.slice(1).map((x, index) => (
            <Circle
              key={x}
              cx={x}
              cy={FLOAT_LINE}
              r={3.8}
              fill={index < passed ? colors.accent : isDark ? DARK_WAVES[0] : "#FFFFFF"}
              stroke={index < passed ? "none" : "#6DB596"}
              strokeWidth={1.2}
            />
          ))}
        </Svg>
      </View>
    </View>
  );
}

function Lighthouse({ x }: { x: number }) {
  const { tower, stripes, gallery, lamp, roof, rock, y } = LIGHTHOUSE;
  return (
    <G transform={`translate(${x} ${y})`} stroke={INK} strokeWidth={2.2} strokeLinejoin="round">
      <Path d={rock} fill="#C9D6D0" />
      <Path d={tower} fill="#FFFFFF" />
      <Path d={stripes} fill={RED} stroke="none" />
      <Path d={tower} fill="none" />
      <Path d={lamp} fill="#FFFFFF" />
      <Path d={gallery} strokeLinecap="round" />
      <Path d={roof} fill={RED} />
    </G>
  );
}

function Light({ x }: { x: number }) {
  const { lamp, beam, y } = LIGHTHOUSE;
  return (
    <G transform={`translate(${x} ${y})`}>
      <LinearGradient id="lighthouse-beam" x1="-175" y1="0" x2="60" y2="0" gradientUnits="userSpaceOnUse">
        <Stop offset="0" stopColor={LIT} stopOpacity={0} />
        <Stop offset="0.74" stopColor={LIT} stopOpacity={0.7} />
        <Stop offset="1" stopColor={LIT} stopOpacity={0.3} />
      </LinearGradient>
      <Path d={beam} fill="url(#lighthouse-beam)" />
      <Circle cy={-47} r={13} fill={LIT} fillOpacity={0.35} />
      <Path d={lamp} fill={LIT} stroke={INK} strokeWidth={2.2} />
      <Rect x={-8.5} y={-43.1} width={17} height={2.2} rx={1.1} fill={INK} />
    </G>
  );
}

/** The mascot of the logo with an outline, his eye above `x`. */
function Orvo({ x }: { x: number }) {
  const scale = 56 / 91;
  return (
    <G
      transform={`translate(${x - 74.4 * scale} 25) scale(${scale})`}
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {LOGO_MARK.shapes.map((shape) => (
        <G key={shape.d}>
          {shape.strokeWidth === 2.5 ? <Path d={shape.d} stroke={INK} strokeWidth={9} /> : null}
          <Path {...shape} />
        </G>
      ))}
    </G>
  );
}

const RED = "#F0806C";
const LIT = "#FFD98A";
/** From the back to the front. */
const LIGHT_WAVES = ["#DDF4EA", "#C5ECDB", "#A9E0C8"] as const;
const DARK_WAVES = ["#0F3B2B", "#0E4D39", "#0E5F45"] as const;

const styles = StyleSheet.create({ layer: { position: "absolute", top: 0, left: 0 } });
