import { View } from "react-native";
import Svg, { Circle, ClipPath, G, LinearGradient, Path, Rect, Stop } from "react-native-svg";
import { lightColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";

const INK = lightColors.homeHeroText;
const BACK_FIN = "M37.1 42.7c-11.4 1-19.6 9.3-21.7 21.7 8.3-3.1 17.6-1 25.9 7.3Z";
const BODY =
  "M66.1 7.5c16.6 0 29 11.4 31 25.9 8.3 0 16.6 3.6 17.6 10.3 1.1 6.7-7.2 11.4-17.6 11.4 0 5.2 2.1 11.4 2.1 19.7 " +
  "0 20.7-12.4 35.1-31 36.2-12.4 1-22.8-1.1-30-6.2 4.1-5.2 6.2-13.5 4.1-22.8-5.2-10.3-7.2-24.8-6.2-40.4 " +
  "1-19.6 13.4-34.1 30-34.1Z";
const BELLY =
  "M114.7 44.8c0 6.2-7.2 10.3-17.6 10.3 0 5.2 2.1 11.4 2.1 19.7 0 20.7-12.4 35.1-31 36.2 7.2-9.3 11.4-23.8 9.3-38.3" +
  "-1.1-9.3 3.1-18.6 13.4-23.8 8.3 1 16.6 0 23.8-4.1Z";
const MOUTH = "M112.2 46.3c-6.8 4.7-17.1 5.7-23.3-1";
const FINS =
  "M18.2 67.7c.6-8.2 17-7.1 16.4 1.1l-1.6 10c-2.3 6.3-13.2 5.5-14.6-1Z" +
  "M92.1 65.9c-.9-8.2 15.5-9.9 16.4-1.7l.2 10.1c-1.2 6.6-12.1 7.7-14.6 1.5Z";

/** Where the edge of the card runs in the drawing, which is 128 wide; the fins reach a little above and below. */
const EDGE = 66;
const FINS_TOP = 57;
const FINS_HEIGHT = 28;

const BLINK: LoopMotion = {
  opacity: [
    [0, 0],
    [0.955, 0],
    [0.96, 1],
    [0.985, 1],
    [0.99, 0],
    [1, 0],
  ],
};

/** How much of him is over the edge of what he holds. */
export const orvoHeight = (width: number) => (EDGE / 128) * width;

interface OrvoHoldingProps {
  width: number;
}

/** The mascot behind the upper edge of a card. */
export function OrvoBehindCard({ width }: OrvoHoldingProps) {
  const { isDark } = useTheme();
  const isStill = useReduceMotion();
  const box = { width, height: orvoHeight(width), viewBox: `0 0 128 ${EDGE}` };
  const line = { stroke: INK, strokeWidth: 3.4, strokeLinejoin: "round", strokeLinecap: "round" } as const;
  return (
    <View style={{ width, height: box.height }}>
      <Svg {...box}>
        <ClipPath id="orvo-body">
          <Path d={BODY} />
        </ClipPath>
        <LinearGradient id="orvo-shade" x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={INK} stopOpacity={0} />
          <Stop offset="1" stopColor={INK} stopOpacity={0.4} />
        </LinearGradient>
        {isDark ? <Path d={BACK_FIN + BODY} fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={9} /> : null}
        <Path d={BACK_FIN} fill={lightColors.accent} {...line} />
        <Path d={BODY} fill={lightColors.accent} />
        <Path d={BELLY} fill="#FFFFFF" />
        <G clipPath="url(#orvo-body)">
          <Rect x={0} y={EDGE - 11} width={128} height={11} fill="url(#orvo-shade)" />
        </G>
        <Path d={BODY} fill="none" {...line} />
        <Path d={MOUTH} fill="none" {...line} strokeWidth={2.8} />
        <Circle cx={74.4} cy={45.3} r={4.4} fill={lightColors.pinkBorder} />
        <Circle cx={80.5} cy={31.5} r={4.6} fill={INK} />
        <Circle cx={82.2} cy={29.8} r={1.5} fill="#FFFFFF" />
      </Svg>
      {isStill ? null : (
        <Loop duration={5200} motion={BLINK} style={{ position: "absolute" }}>
          <Svg {...box}>
            <Circle cx={80.5} cy={31.5} r={5.6} fill={lightColors.accent} />
            <Path d="M75.4 32.5q5.1 3.6 10.2 0" fill="none" {...line} strokeWidth={2.8} />
          </Svg>
        </Loop>
      )}
    </View>
  );
}

/** His fins over the edge. They lie on the card, at the middle of its upper edge. */
export function OrvoFins({ width }: OrvoHoldingProps) {
  const scale = width / 128;
  return (
    <View style={{ position: "absolute", top: (FINS_TOP - EDGE) * scale, alignSelf: "center" }}>
      <Svg width={width} height={FINS_HEIGHT * scale} viewBox={`0 ${FINS_TOP} 128 ${FINS_HEIGHT}`}>
        <Path d={FINS} fill={lightColors.accentDark} stroke={INK} strokeWidth={3.4} strokeLinejoin="round" />
      </Svg>
    </View>
  );
}
