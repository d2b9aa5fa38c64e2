import { View } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { lightColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import { type LoopMotion, thereAndBack } from "@/ui/moving/loopMotion";

const INK = lightColors.homeHeroText;
const FINS =
  "M40.2 73c-4.7-6.8-12.6-9.5-19.7-7 2.8 4.1 4.2 8.4 5.5 12.7-.1 4.5-.2 9-1.8 13.7 7.5 .5 14.4-4.2 17-12.1Z" +
  "M39.2 34c-8.1 .7-14 6.6-15.5 15.5 5.9-2.2 12.6-.7 18.5 5.2Z";
const BODY =
  "M60 8.8c11.9 0 20.7 8.1 22.2 18.5 6 0 11.9 2.6 12.6 7.4 .8 4.8-5.2 8.2-12.6 8.2 0 3.7 1.5 8.1 1.5 14 " +
  "0 14.9-8.9 25.3-22.2 26-8.9 .7-16.3-.7-21.5-4.5 2.9-3.7 4.4-9.6 2.9-16.3-3.7-7.4-5.1-17.8-4.4-28.9 " +
  ".7-14.1 9.6-24.4 21.5-24.4Z";
const BELLY =
  "M94.8 35.4c0 4.5-5.2 7.5-12.6 7.5 0 3.7 1.5 8.1 1.5 14 0 14.9-8.9 25.3-22.2 26 5.2-6.7 8.1-17.1 6.6-27.4" +
  "-.7-6.7 2.3-13.4 9.7-17.1 5.9 .8 11.8 0 17-3Z";
const MOUTH = "M91.9 36.9c-4.5 1.9-9.7 2.3-14.9 0 .8 7.4 5.2 11.5 9.3 9.3 3.3-1.9 5.2-5.6 5.6-9.3Z";
const TONGUE = "M80.7 44.3c1.5-2.2 6-2.5 8.2-1.1-1.5 3-5.9 4.9-8.2 1.1Z";
const FLIPPER = "M58.6 44.5c-5.5-6.4-13.6-10.5-22.9-8.6 1.4 7.9 8.3 15.2 16.8 17.2 5 2.1 9.7-4.6 6.1-8.6Z";
const BOAT = "M9.9 73.4l24 10 60.2 0 24-10-16 34-74.2 0Z";

/** Four long waves, so that half of them can pass without a seam. */
const WAVE = "M0 14 Q50 -6 100 14 T200 14 T300 14 T400 14 V150 H0Z";

const ROCK: LoopMotion = { rotate: thereAndBack(-3, 3) };

interface SeaWithBoatProps {
  width: number;
  height: number;
  large: boolean;
}

/** The mascot sails home in a paper boat. */
export function SeaWithBoat({ width, height, large }: SeaWithBoatProps) {
  const { colors, isDark } = useTheme();
  const isStill = useReduceMotion();
  const boat = large ? 176 : 144;
  const [back, middle, front] = isDark
    ? ["#12201B", "#0F3B2B", "#0E4D39"]
    : ["#DDF4EA", "#C3ECDA", colors.accentLight];
  const wave = { width, height, isStill };
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={{ width: "100%", height, flexShrink: 1000, pointerEvents: "none" }}
    >
      <Wave {...wave} top={0} fill={back} duration={19_000} />
      <Wave {...wave} top={0.23 * height} fill={middle} duration={15_000} />
      <View style={{ position: "absolute", bottom: 0.2 * height, alignSelf: "center" }}>
        {isStill ? (
          <OrvoInBoat size={boat} hasEdge={isDark} />
        ) : (
          <Loop duration={4600} motion={ROCK}>
            <OrvoInBoat size={boat} hasEdge={isDark} />
          </Loop>
        )}
      </View>
      <Wave {...wave} top={0.58 * height} fill={front} duration={11_000} />
    </View>
  );
}

interface WaveProps {
  width: number;
  height: number;
  top: number;
  fill: string | undefined;
  duration: number;
  isStill: boolean;
}

function Wave({ width, height, top, fill, duration, isStill }: WaveProps) {
  const place = { position: "absolute", top, left: 0, width: 2 * width, height } as const;
  const drawing = (
    <Svg width={2 * width} height={height} viewBox="0 0 400 150" preserveAspectRatio="none">
      <Path d={WAVE} fill={fill} />
    </Svg>
  );
  if (isStill) return <View style={place}>{drawing}</View>;
  const drift: LoopMotion = {
    translateX: [
      [0, 0],
      [1, -width],
    ],
  };
  return (
    <Loop duration={duration} motion={drift} style={place}>
      {drawing}
    </Loop>
  );
}

function OrvoInBoat({ size, hasEdge }: { size: number; hasEdge: boolean }) {
  const line = { stroke: INK, strokeWidth: 3.4, strokeLinejoin: "round", strokeLinecap: "round" } as const;
  return (
    <Svg width={size} height={(size * 112) / 128} viewBox="0 0 128 112">
      {hasEdge ? <Path d={FINS + BODY + BOAT} fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={9} /> : null}
      <Path d={FINS} fill={lightColors.accent} {...line} />
      <Path d={BODY} fill={lightColors.accent} />
      <Path d={BELLY} fill="#FFFFFF" />
      <Path d={BODY} fill="none" {...line} />
      <Circle cx={70.4} cy={26.5} r={4} fill={INK} />
      <Circle cx={71.7} cy={24.8} r={1.4} fill="#FFFFFF" />
      <Path d={MOUTH} fill={INK} />
      <Path d={TONGUE} fill="#F0806C" />
      <Circle cx={65.9} cy={35.8} r={3} fill={lightColors.pinkBorder} />
      <Path d={BOAT} fill="#FFFFFF" {...line} />
      <Path d="M33.9 83.4l30.1 16 30.1-16" fill="none" {...line} />
      <Path
        d="M23.9 85.4l6 0M27.9 94.4l16.1 0M98.1 85.4l6 0M82 94.4l17.1 0"
        stroke="#6DB4EC"
        strokeWidth={2.6}
        strokeLinecap="round"
      />
      <Path d={FLIPPER} fill={lightColors.accentDark} {...line} />
    </Svg>
  );
}
