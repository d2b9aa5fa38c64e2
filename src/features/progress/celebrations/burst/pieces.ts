/*
 * Gives a particle's look as SVG paths with the size of their box. Signs keep their fixed box and
 * are scaled through unit, while other shapes are drawn in points with a unit of 1.
 */
import { isGlyph } from "./buildBurst";
import { GLYPH_BOX, glyphPieces, type Piece } from "./glyphs";
import { BUBBLE_LINE, hexA, ringWidth, shapeBox } from "./shapes";
import type { ParticleTrack } from "./simulate";

/** A particle as lines and surfaces, in a box whose units are `unit` points long. */
export interface Drawing {
  pieces: Piece[];
  width: number;
  height: number;
  unit: number;
}

/**
 * Two half circles, because an SVG arc that ends where it starts draws nothing.
 */
const circle = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y} a${radius} ${radius} 0 0 1 ${2 * radius} 0 a${radius} ${radius} 0 0 1 ${-2 * radius} 0 Z`;

/** Its corners are rounded by so much, clockwise from the upper left one. */
const box = (width: number, height: number, [a, b, c, d]: [number, number, number, number]) =>
  `M${a} 0 H${width - b} a${b} ${b} 0 0 1 ${b} ${b} V${height - c} a${c} ${c} 0 0 1 ${-c} ${c} ` +
  `H${d} a${d} ${d} 0 0 1 ${-d} ${-d} V${a} a${a} ${a} 0 0 1 ${a} ${-a} Z`;

/** The same look as the views of phones, for those who paint. */
export function drawingOf({ shape, color, size }: ParticleTrack): Drawing {
  if (isGlyph(shape)) {
    const pieces = glyphPieces(shape, color);
    // A sign of size 12 gets a unit of 0.5, which makes its 24 units 12 points wide.
    return { pieces, width: GLYPH_BOX, height: GLYPH_BOX, unit: size / GLYPH_BOX };
  }
  const { width, height } = shapeBox(shape, size);
  const middle = width / 2;
  const filled = (...corners: Parameters<typeof box>[2]) => [{ d: box(width, height, corners), fill: color }];
  // A stroke lies half on either side of its path, so the radius gives up half the width to stay
  // inside the box.
  const line = (strokeWidth: number) => ({
    d: circle(middle, middle, middle - strokeWidth / 2),
    stroke: color,
    strokeWidth,
  });
  const looks: Record<typeof shape, () => Piece[]> = {
    rect: () => filled(1, 1, 1, 1),
    circle: () => [{ d: circle(middle, middle, middle), fill: color }],
    // The upper left corner stays sharp, as simulate turns drops so that this corner leads.
    drop: () => filled(0, middle, middle, middle),
    // The box is half as high as it is wide, so upper corners rounded by the full height meet in a
    // half disc.
    fan: () => filled(height, height, 0, 0),
    diamond: () => filled(1.5, 1.5, 1.5, 1.5),
    ring: () => {
      // Half the diagonal of a square whose side is 0.34 of the width, since the core stands on
      // its corner.
      const reach = 0.34 * width * Math.SQRT1_2;
      const core = `M${middle} ${middle - reach} l${reach} ${reach} l${-reach} ${reach} l${-reach} ${-reach} Z`;
      return [line(ringWidth(width)), { d: core, fill: color }];
    },
    bubble: () => [
      { d: circle(middle, middle, middle), fill: hexA(color) },
      line(BUBBLE_LINE),
      { d: circle(0.34 * size, 0.34 * size, 0.11 * size), fill: "rgba(255,255,255,0.9)" },
    ],
  };
  return { pieces: looks[shape](), width, height, unit: 1 };
}
