import Svg, { Circle, Polygon } from "react-native-svg";
import type { SvgStyle } from "./brandArt";

interface NauticalMileIconProps {
  size?: number;
  color?: string;
  style?: SvgStyle;
}

/** A compass: the sign of the experience points. */
export function NauticalMileIcon({ size = 24, color = "currentColor", style }: NauticalMileIconProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" style={style}>
      <Circle cx={12} cy={12} r={9} fill="none" stroke={color} strokeWidth={2} />
      <Polygon points="15.8 8.2 13.9 13.9 8.2 15.8 10.1 10.1" fill={color} />
    </Svg>
  );
}
