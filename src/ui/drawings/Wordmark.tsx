import Svg, { Path } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { type SvgStyle, WORDMARK } from "./brandArt";

interface WordmarkProps {
  width?: number;
  /** Fits the name into this height as well; without it the height follows from the width. */
  height?: number;
  color?: string;
  style?: SvgStyle;
}

/** The app's name as it is written everywhere. */
export function Wordmark({ width = 110, height, color, style }: WordmarkProps) {
  const { colors } = useTheme();
  return (
    <Svg
      width={width}
      height={height ?? Math.round(width / WORDMARK.aspectRatio)}
      viewBox={WORDMARK.viewBox}
      accessibilityRole="image"
      accessibilityLabel="Selvano"
      style={style}
    >
      <Path
        d={WORDMARK.d}
        fill="none"
        stroke={color ?? colors.textPrimary}
        strokeWidth={WORDMARK.strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
