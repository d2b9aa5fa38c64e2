/*
 * Draws the signs that particles can be as SVG paths in a square box of 24 units, which the caller
 * scales to the particle's size.
 */
import type { GlyphShape } from "./simulate";

/** A line or a surface of a drawing. */
export interface Piece {
  d: string;
  fill?: string;
  stroke?: string;
  strokeWidth?: number;
}

/** The side of the box in which the signs are drawn. */
export const GLYPH_BOX = 24;
export const FAN = "M12 20 4 8 Q12 3 20 8 Z";
/**
 * Ten corners 36 degrees apart, from the top, alternate between the tips at radius 12 and the
 * notches at 5.28: the first is 12.00 0.00, the second 15.10 7.73. After one M, SVG reads further
 * pairs as lines.
 */
const STAR = Array.from({ length: 10 }, (_, corner) => {
  const angle = ((corner * 36 - 90) * Math.PI) / 180;
  const radius = corner % 2 === 0 ? 12 : 5.28;
  return `${(12 + radius * Math.cos(angle)).toFixed(2)} ${(12 + radius * Math.sin(angle)).toFixed(2)}`;
}).join(" ");

export function glyphPieces(shape: GlyphShape, color: string): Piece[] {
  switch (shape) {
    case "star":
      return [{ d: `M${STAR} Z`, fill: color }];
    case "sparkle":
      return [{ d: "M12 0 Q12 12 24 12 Q12 12 12 24 Q12 12 0 12 Q12 12 12 0 Z", fill: color }];
    case "shell":
      return [
        { d: FAN, fill: color },
        { d: "M12 19 9 7 M12 19 12 5.5 M12 19 15 7", stroke: "rgba(255,255,255,0.75)", strokeWidth: 1.3 },
      ];
    case "nm":
      return [
        { d: "M3 12 A9 9 0 0 1 21 12 A9 9 0 0 1 3 12 Z", stroke: color, strokeWidth: 2.4 },
        { d: "M15.8 8.2 13.9 13.9 8.2 15.8 10.1 10.1 Z", fill: color },
      ];
  }
}
