import Svg, { Path } from "react-native-svg";
import type { SvgStyle } from "./brandArt";

/** The mascot's silhouette, leaping to the right, for the view box "4.5 14 91 72". */
export const ORVO_FILL_D =
  "M93 40.74 L92.13 38.91 L89.08 36.23 L85 34.6 L83.49 30.75 L80.25 26.52 L75.8 23.36 L70.36 21.32 " +
  "L64.15 20.44 L59.64 20.49 L54.37 21.22 L49.6 22.6 L46.98 20.48 L40.67 17.81 L33.6 16.98 L35.8 21.75 " +
  "L36.57 26.89 L36.4 29.6 L29.02 35.3 L24.57 40.32 L20.96 46.03 L18.24 52.36 L17 56.6 L12.38 58.92 " +
  "L8.5 63.34 L7 66.6 L11.17 66.48 L15.66 67.61 L18.2 69 L18.91 73.07 L21.66 78.89 L25.6 83.02 " +
  "L27.12 76.45 L27.23 72.22 L26.72 67.95 L25 62.2 L28.43 58.65 L32 56.14 L36.01 54.24 L40.43 52.97 " +
  "L44.6 52.4 L52.6 53.4 L51.12 58.57 L47.4 64.69 L43.4 68.6 L50.62 67.61 L55.31 65.34 L59.38 61.89 " +
  "L62.73 57.34 L64.4 54 L70.64 53.56 L75.26 52.6 L79.46 51.12 L85.6 47.4 L89.23 45.86 L92.13 43.02 " +
  "L93 40.74 Z";

interface OrvoIconProps {
  size?: number;
  color?: string;
  variant?: "line" | "fill";
  /** Sets him off against what lies behind him. */
  edge?: string;
  style?: SvgStyle;
}

export function OrvoIcon({
  size = 24,
  color = "currentColor",
  variant = "line",
  edge,
  style,
}: OrvoIconProps) {
  return (
    <Svg width={size} height={size} viewBox="4.5 14 91 72" style={style}>
      {edge ? (
        <Path d={ORVO_FILL_D} fill={edge} stroke={edge} strokeWidth={15} strokeLinejoin="round" />
      ) : null}
      <Path
        d={ORVO_FILL_D}
        fill={variant === "fill" ? color : "none"}
        stroke={color}
        strokeWidth={5}
        strokeLinejoin="round"
        strokeLinecap="round"
      />
    </Svg>
  );
}
