import type { ComponentProps } from "react";
import type Svg from "react-native-svg";
import { lightColors } from "@/theme/colors";

/** What a drawing takes as the style of its outer box; the browser's types differ from the phone's. */
export type SvgStyle = ComponentProps<typeof Svg>["style"];

/** A shape in SVG terms; lines have round ends and joins. */
interface ArtShape {
  d: string;
  fill?: string;
  stroke?: string;
  strokeWidth?: number;
}

const BODY =
  "M93 40.74 C92 37.4 88.6 35.6 85 34.6 C82.6 25.4 73.6 20.4 62.5 20.4 C57.6 20.4 53.4 21.2 49.6 22.6 " +
  "C45.6 18.6 39.6 16.98 33.6 16.98 C36 20.8 37 25 36.4 29.6 C26.6 35.6 19.8 45 17 56.6 " +
  "C12.6 57.8 8.8 61.4 7 66.6 C11 66 15 66.8 18.2 69 C18.6 74.6 21.2 79.6 25.6 83.02 " +
  "C28 76.6 27.8 69 25 62.2 C29.6 56.4 36.4 53 44.6 52.4 C47.4 52.8 50 53.2 52.6 53.4 " +
  "C51.6 59.4 48.4 64.6 43.4 68.6 C52.6 69 60.4 63.4 64.4 54 C73 54 80.6 51.6 85.6 47.4 " +
  "C89.4 46.4 92.4 44 93 40.74 Z";

const BELLY =
  "M92.4 42.4 C91.2 44.8 88.8 46.5 85.6 47.4 C80.6 51.6 73 54 64.4 54 L52.6 53.4 C50 53.2 47.4 52.8 44.6 52.4 " +
  "C36.4 53 29.6 56.4 25 62.2 C29 53.4 37.4 47.4 48 46.2 C59 45 68 48.6 78.6 43 C83.6 45 88.6 44.6 92.4 42.4 Z";
const FLIPPER =
  "M52.2 50.6 C52.6 57.6 49 64.4 43.4 68.6 C52.6 69 60.4 63.4 64.4 54 C65.2 50.6 63.4 47.4 59.4 47 " +
  "C55.4 46.6 52.4 48 52.2 50.6 Z";

const dot = (x: number, y: number, radius: number, fill: string): ArtShape => ({
  d: `M${x - radius} ${y} a${radius} ${radius} 0 1 0 ${2 * radius} 0 a${radius} ${radius} 0 1 0 ${-2 * radius} 0 Z`,
  fill,
});

/** The mascot, leaping, in the box of `LOGO_MARK`. */
export function drawMascot({
  body,
  flipper,
  belly,
}: Record<"body" | "flipper" | "belly", string>): ArtShape[] {
  const ink = lightColors.homeHeroText;
  return [
    { d: BODY, fill: body, stroke: body, strokeWidth: 2.5 },
    { d: BELLY, fill: belly },
    { d: FLIPPER, fill: flipper, stroke: flipper, strokeWidth: 2.5 },
    { d: "M89 42.6 C85 44 81.4 43 79 40.2", stroke: ink, strokeWidth: 2 },
    dot(74.4, 34.4, 3, ink),
    dot(75.4, 33.3, 1.05, "#FFFFFF"),
    dot(72, 41.2, 2.5, lightColors.pinkBorder),
  ];
}

/** The mascot in its own colours, which hold on light and on dark. */
export const LOGO_MARK = {
  viewBox: "4.5 9.94 91 80.11",
  shapes: drawMascot({
    body: lightColors.accent,
    flipper: lightColors.accentDark,
    belly: lightColors.accentSubtle,
  }),
};

/** What the mascot leaps out of, in a round window of 100 by 100, and its own place there. */
export const SEA = {
  farWave: "M5.1 72 C16 65 27 65 39 72 S63 79 75 72 S89 67 94.9 72 A50 50 0 0 1 5.1 72 Z",
  nearWave: "M12.4 83 C22 77 30 77 41 83 S62 89 72 83 S82 79.500 87.600 83 A50 50 0 0 1 12.4 83 Z",
  leap: "translate(8.6 4) scale(0.83)",
};

/** The name, written with one round pen. */
export const WORDMARK = {
  viewBox: "-6.0 -9.18 346.0 88.36",
  aspectRatio: 466 / 119,
  strokeWidth: 12,
  d:
    "M32.5 11.5 C28.5 4 23.12 0 17.0 0 C6.80 0 1 6.5 1 16.5 C1 27 8.5 30.5 17.0 34 " +
    "C26 37.6 34 42.4 34 52.8 C34 63.6 26.52 70 16.66 70 C8.84 70 4 66 0 58 M51.5 47.5 H91.5 " +
    "A20 22.5 0 1 0 83.81 65.23 M111.0 0 V70 M127.5 25.0 L146.0 70 L164.5 25.0 M219.0 47.5 " +
    "A20 22.5 0 1 0 179.0 47.5 A20 22.5 0 1 0 219.0 47.5 M219.0 25.0 V70 M239.5 25.0 V70 M239.5 44.0 " +
    "A18 19 0 0 1 275.5 44.0 V70 M334.0 47.5 A20 22.5 0 1 0 294.0 47.5 A20 22.5 0 1 0 334.0 47.5Z",
};
