import type { ReactNode } from "react";
import Svg, { Circle, Ellipse, G, Path } from "react-native-svg";
import type { SvgStyle } from "./brandArt";

interface OrvoMascotProps {
  /** its width; the height is four fifths of that */
  size?: number;
  color?: string;
  mood?: "warm" | "dazed" | "sleepy";
  style?: SvgStyle;
}

const FACES: Record<string, (color: string) => ReactNode> = {
  warm: (color) => (
    <>
      <Circle cx={30} cy={35} r={2.8} fill={color} stroke="none" />
      <Path d="M24 45 q5.5 4.5 12 1" strokeWidth={3} />
    </>
  ),
  dazed: () => (
    <>
      <Path d="M26 32 l6 6 M32 32 l-6 6" strokeWidth={3} />
      <Circle cx={31} cy={47} r={2.4} strokeWidth={2.6} />
      <Path d="M49 15 l0 7 M45.5 18.5 l7 0" strokeWidth={2.4} opacity={0.7} />
    </>
  ),
  sleepy: () => (
    <>
      <Path d="M26 36 q4.5 3.5 9 0" strokeWidth={3} />
      <Path d="M24 46 q5.5 2.5 12 0" strokeWidth={3} />
      <Path d="M69 15 l0 8 M65 19 l8 0" strokeWidth={2.4} opacity={0.7} />
    </>
  ),
};

/** The mascot in outline, with a face for the mood. */
export function OrvoMascot({ size = 72, color = "#00B86C", mood = "warm", style }: OrvoMascotProps) {
  return (
    <Svg width={size} height={Math.round(size * 0.8)} viewBox="0 0 100 80" style={style}>
      <G fill="none" stroke={color} strokeWidth={4.5} strokeLinejoin="round" strokeLinecap="round">
        <Ellipse cx={40} cy={40} rx={27} ry={17} />
        <Path d="M64 40 L88 26 L88 54 Z" />
        <Path d="M19 64 q7 -5 14 0 t14 0" strokeWidth={3} opacity={0.5} />
        {FACES[mood]?.(color)}
      </G>
    </Svg>
  );
}
