/*
 * Draws vector shapes in a box of 24 by 24 units, which the view box scales to the wanted size.
 */
import Svg, { Path } from "react-native-svg";
import { FAN, glyphPieces } from "./glyphs";
import type { GlyphShape } from "./simulate";

interface ParticleGlyphProps {
  shape: GlyphShape;
  color: string;
  size: number;
}

/**
 * A piece is spread after the defaults, so its own fill or line cap wins. Its path data is the key
 * and must differ within a shape.
 */
export const ParticleGlyph = ({ shape, color, size }: ParticleGlyphProps) => (
  <Svg width={size} height={size} viewBox="0 0 24 24">
    {glyphPieces(shape, color).map((piece) => (
      <Path key={piece.d} fill="none" strokeLinecap="round" {...piece} />
    ))}
  </Svg>
);

/** The sign beside what a catch is worth. */
export const ShellGlyph = ({ size }: { size: number }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24">
    <Path
      d={`${FAN} M12 20 8 6.1 M12 20v-14.5 M12 20 16 6.1`}
      fill="none"
      stroke="#F59E0B"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);
