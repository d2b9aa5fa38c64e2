import type { ColorValue } from "react-native";
import Svg, { Path } from "react-native-svg";

interface BoxingGloveProps {
  size?: number;
  color?: ColorValue;
  strokeWidth?: number | string;
}

/** Marks a cheer. The icon set has none. */
export const BoxingGlove = ({ size = 24, color = "#000", strokeWidth = 2 }: BoxingGloveProps) => (
  <Svg
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill="none"
    stroke={color}
    strokeWidth={strokeWidth}
    strokeLinecap="round"
    strokeLinejoin="round"
  >
    <Path d="M8 17 5.2 13.7A4.2 4.2 0 0 1 4.2 11V9.5a2.4 2.4 0 0 1 4.8 0V7a4 4 0 0 1 4-4h3a4 4 0 0 1 4 4v4.5c0 2-.8 3.8-2 5.5Z" />
    <Path d="M9 9.5V11a2.5 2.5 0 0 0 2.5 2.5H14" />
    <Path d="M8 17h10v3a1 1 0 0 1-1 1H9a1 1 0 0 1-1-1z" />
  </Svg>
);
