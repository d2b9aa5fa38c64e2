import Svg, { Path } from "react-native-svg";
import type { SvgStyle } from "./brandArt";

/** In the box "0 0 100 100". */
export const SHARK_FIN_D =
  "M20 79 C26 56 36 30 55 15 C62 10 69 11 70 17 C68 27 62 41 66 55 C69 66 75 74 82 79 C61 82 41 82 20 79 Z";

interface SharkFinIconProps {
  size?: number;
  color?: string;
  variant?: "fill" | "line";
  style?: SvgStyle;
}

/** Marks how hard a word is to remember. */
export function SharkFinIcon({
  size = 24,
  color = "currentColor",
  variant = "fill",
  style,
}: SharkFinIconProps) {
  const outlined = variant === "line";
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100" style={style}>
      <Path
        d={SHARK_FIN_D}
        fill={outlined ? "none" : color}
        stroke={outlined ? color : "none"}
        strokeWidth={7}
        strokeLinejoin="round"
      />
    </Svg>
  );
}
