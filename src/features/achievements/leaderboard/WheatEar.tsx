import Svg, { Path } from "react-native-svg";

export const WHEAT_EAR_VIEWBOX = { width: 6.748, height: 24 };
export const WHEAT_EAR_ASPECT = WHEAT_EAR_VIEWBOX.width / WHEAT_EAR_VIEWBOX.height;

type Point = readonly [x: number, y: number];

/** Where a pair of grains grows from the stalk, and where its right and left grain end. */
const GRAINS: readonly (readonly [anchor: Point, right: Point, left: Point])[] = [
  [
    [3.11, 24],
    [6.11, 21.48],
    [0.11, 21.48],
  ],
  [
    [2.82, 21.86],
    [5.53, 19.22],
    [0, 19.33],
  ],
  [
    [2.64, 19.71],
    [5.07, 16.98],
    [0, 17.19],
  ],
  [
    [2.59, 17.57],
    [4.73, 14.77],
    [0.12, 15.06],
  ],
  [
    [2.68, 15.42],
    [4.54, 12.59],
    [0.38, 12.94],
  ],
  [
    [2.93, 13.28],
    [4.5, 10.44],
    [0.79, 10.83],
  ],
  [
    [3.33, 11.14],
    [4.64, 8.31],
    [1.36, 8.72],
  ],
  [
    [3.88, 8.99],
    [4.93, 6.2],
    [2.07, 6.62],
  ],
  [
    [4.56, 6.85],
    [5.36, 4.11],
    [2.9, 4.53],
  ],
  [
    [5.34, 4.7],
    [5.92, 2.05],
    [3.83, 2.45],
  ],
  [
    [6.2, 2.56],
    [6.56, 0],
    [4.83, 0.37],
  ],
];

/** A grain is thickest just before its middle; so far its sides are drawn from the line between its ends. */
const THICKEST = 0.45;
const BULGE = 0.275;

/** A lens from the anchor to the tip and back. */
function grain([x, y]: Point, [tipX, tipY]: Point): string {
  const [dx, dy] = [tipX - x, tipY - y];
  const control = (side: number) =>
    `${(x + THICKEST * dx - side * BULGE * dy).toFixed(2)} ${(y + THICKEST * dy + side * BULGE * dx).toFixed(2)}`;
  return `M${x} ${y}Q${control(1)} ${tipX} ${tipY}Q${control(-1)} ${x} ${y}Z`;
}

const STALK =
  "M2.94 24C2.76 20.4 2.5 16.8 2.76 13.28C3.1 9.4 4.5 5.6 6.04 2.56L6.37 2.56C4.84 5.6 3.43 9.4 3.09 13.28C2.83 16.8 3.09 20.4 3.27 24Z";

const EAR =
  STALK + GRAINS.map(([anchor, ...tips]) => tips.map((tip) => grain(anchor, tip)).join("")).join("");

interface WheatEarProps {
  height: number;
  color: string;
  mirrored?: boolean;
}

/** Its tip leans to the right, or to the left when it is mirrored. */
export function WheatEar({ height, color, mirrored = false }: WheatEarProps) {
  const { width, height: tall } = WHEAT_EAR_VIEWBOX;
  return (
    <Svg width={height * WHEAT_EAR_ASPECT} height={height} viewBox={`0 0 ${width} ${tall}`}>
      <Path d={EAR} fill={color} transform={mirrored ? `matrix(-1 0 0 1 ${width} 0)` : undefined} />
    </Svg>
  );
}
