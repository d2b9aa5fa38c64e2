/*
 * Draws the particle shapes that need vector paths, and the shell sign shown beside a value.
 * Coordinates are fixed in a box of 24 units, and the `viewBox` scales them to the wanted size.
 */
import Svg, { Circle, Path, Polygon } from "react-native-svg";
import type { GlyphShape } from "./simulate";

/**
 * Shared by the particle and `ShellGlyph`, so a change here alters both.
 */
const FAN = "M12 20 4 8 Q12 3 20 8 Z";
/**
 * Ten corners 36° apart, beginning at the top and alternating between the outer radius 12 and the
 * inner 5.28. Corner 0 is "12.00 0.00", corner 1 is "15.10 7.73".
 */
const STAR = Array.from({ length: 10 }, (_, corner) => {
  const angle = ((corner * 36 - 90) * Math.PI) / 180;
  const radius = corner % 2 === 0 ? 12 : 5.28;
  return `${(12 + radius * Math.cos(angle)).toFixed(2)} ${(12 + radius * Math.sin(angle)).toFixed(2)}`;
}).join(" ");

interface ParticleGlyphProps {
  shape: GlyphShape;
  color: string;
  size: number;
}

export function ParticleGlyph({ shape, color, size }: ParticleGlyphProps) {
  const box = { width: size, height: size };
  // This path is drawn around the origin, so it needs a `viewBox` from -12 to 12, unlike the
  // shapes below, which run from 0 to 24.
  if (shape === "sparkle") {
    return (
      <Svg {...box} viewBox="-12 -12 24 24">
        <Path d="M0 -12 Q0 0 12 0 Q0 0 0 12 Q0 0 -12 0 Q0 0 0 -12 Z" fill={color} />
      </Svg>
    );
  }
  return (
    <Svg {...box} viewBox="0 0 24 24">
      {shape === "star" && <Polygon points={STAR} fill={color} />}
      {shape === "shell" && (
        <>
          <Path d={FAN} fill={color} />
          <Path
            d="M12 19 9 7 M12 19 12 5.5 M12 19 15 7"
            fill="none"
            stroke="rgba(255,255,255,0.75)"
            strokeWidth={1.3}
            strokeLinecap="round"
          />
        </>
      )}
      {shape === "nm" && (
        <>
          <Circle cx={12} cy={12} r={9} fill="none" stroke={color} strokeWidth={2.4} />
          <Polygon points="15.8 8.2 13.9 13.9 8.2 15.8 10.1 10.1" fill={color} />
        </>
      )}
    </Svg>
  );
}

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
