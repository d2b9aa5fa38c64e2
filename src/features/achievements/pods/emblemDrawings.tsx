/*
 * Turns lists of SVG path data into small line-drawing components that share one 24-unit canvas,
 * one stroke width and rounded ends. The factory takes the lines once, when the module loads, and
 * hands back a component that needs just a size and a colour at render time.
 */
import Svg, { Circle, Path } from "react-native-svg";

interface DrawingProps {
  size?: number;
  color?: string;
}

interface Lines {
  /**
   * The path text doubles as the React key, so two paths of one drawing must not be equal.
   */
  paths: string[];
  /**
   * Centre of a filled spot, in units of the view box and not in pixels.
   */
  dot?: [x: number, y: number];
}

/**
 * The view box stays at 24 while width and height follow size, so strokes grow with the picture:
 * at size 48 a stroke of 2 comes out 4 wide. The dot takes the stroke colour as its fill, since
 * the fill of the whole drawing is off.
 */
const drawing =
  ({ paths, dot }: Lines) =>
  ({ size = 24, color = "#000" }: DrawingProps) => (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {paths.map((d) => (
        <Path key={d} d={d} />
      ))}
      {dot && <Circle cx={dot[0]} cy={dot[1]} r={0.6} fill={color} stroke="none" />}
    </Svg>
  );

/** The mascot from the side. */
export const Orvo = drawing({
  paths: [
    "M2 12C2.1 11 3 10.5 4 10.3C4.6 7.9 6.7 6.4 9.4 6.4C14.6 6.4 18.6 10 19 15.4",
    "M2 12C2.2 13 3 13.6 4 13.8C8.4 17 13.6 13.6 19 15.4",
    "M11.4 6.6C12.4 4.8 14.6 3.5 17.4 3.4C16.4 5.4 16.3 7.4 17.1 9.8",
    "M19 15.4C21 15.4 22.3 16.8 22.4 19C21.2 18.5 19.8 18.6 18.8 19.2C18.2 20.6 17 21.8 15.2 22C15 19.2 16.2 16.4 19 15.4Z",
  ],
  dot: [7.8, 10.4],
});

export const Wave = drawing({
  paths: ["M2 12q2.5-4 5 0t5 0 5 0 5 0", "M2 18q2.5-4 5 0t5 0 5 0 5 0"],
});

export const Shell = drawing({
  paths: [
    "M12 4C14 2.4 17.2 3.4 18 6C20.6 6.2 22.4 9 21.2 11.8C20 14.8 15.6 18.6 12 21C8.4 18.6 4 14.8 2.8 11.8C1.6 9 3.4 6.2 6 6C6.8 3.4 10 2.4 12 4Z",
    "M12 4V21M6 6L12 21M18 6L12 21",
  ],
});

export const Starfish = drawing({
  paths: [
    "M11.2 4.4Q12 2.6 12.8 4.4Q14.7 8.9 19.6 9.3Q21.5 9.5 20.1 10.8Q16.4 14 17.5 18.8Q17.9 20.7 16.2 19.7Q12 17.2 7.8 19.7Q6.1 20.7 6.5 18.8Q7.6 14 3.9 10.8Q2.5 9.5 4.4 9.3Q9.3 8.9 11.2 4.4Z",
  ],
  dot: [12, 12.6],
});

export const Lighthouse = drawing({
  paths: [
    "M6.8 21L8.9 10.4H15.1L17.2 21",
    "M9.4 10.4V6.8H14.6V10.4M8.4 6.8L12 2.8L15.6 6.8Z",
    "M5.6 8.4L2.8 7.4M18.4 8.4L21.2 7.4M3.6 21H20.4",
  ],
});
