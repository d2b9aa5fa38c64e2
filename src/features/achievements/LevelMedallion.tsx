import Svg, { Path } from "react-native-svg";
import { Disc } from "./Disc";
import { levelStarCount, levelTier } from "./levels";

interface Glyph {
  lines?: string;
  solid?: string;
  /** thinner lines */
  rays?: string;
}

/** One for each tier, in their order, on a grid of 24. */
const GLYPHS = {
  wave: { lines: "M3 12q3-3.5 6 0t6 0t6 0M3 17q3-3.5 6 0t6 0t6 0" },
  sail: { lines: "M12 3V18", solid: "M12 5L18.5 17H12ZM6 18H18L16 21H8Z" },
  spyglass: { lines: "M5.5 16.5L15 6L17.6 8.6L6.7 17.6ZM10.3 11L12 12.7" },
  wheel: {
    lines: "M18 12a6 6 0 1 1-12 0a6 6 0 1 1 12 0ZM12 3V21M3 12H21M5.6 5.6L18.4 18.4M18.4 5.6L5.6 18.4",
    solid: "M13.6 12a1.6 1.6 0 1 1-3.2 0a1.6 1.6 0 1 1 3.2 0Z",
  },
  plumb: { lines: "M12 3V12M9.6 7H12M9.6 10H12", solid: "M9 12H15L12 21Z" },
  compass: {
    lines: "M20.5 12a8.5 8.5 0 1 1-17 0a8.5 8.5 0 1 1 17 0Z",
    solid: "M12 4.5L13.6 10.4L19.5 12L13.6 13.6L12 19.5L10.4 13.6L4.5 12L10.4 10.4Z",
  },
  conch: {
    lines:
      "M17.5 7C13 4.5 5.5 6 5.5 11.5C5.5 16.5 10.5 19.5 14 17.5C17.5 15.5 17.5 11.5 14.3 10.6C11.5 9.8 9.5 12 10.7 13.8M5.6 11Q3.8 11.6 3.5 13.2",
  },
  ship: { lines: "M12 15V4", solid: "M4 15H20L18 19H6ZM12 5L7.5 13H12ZM12 5L16.5 13H12Z" },
  flag: { lines: "M6 3V21", solid: "M6 4.5H18L14 8L18 11.5H6Z" },
  northstar: {
    solid: "M12 2.5L13.5 10.5L21.5 12L13.5 13.5L12 21.5L10.5 13.5L2.5 12L10.5 10.5Z",
    rays: "M16.8 7.2L14.4 9.6M7.2 7.2L9.6 9.6M16.8 16.8L14.4 14.4M7.2 16.8L9.6 14.4",
  },
} satisfies Record<string, Glyph>;

const isGlyphKey = (key: string | undefined): key is keyof typeof GLYPHS =>
  key !== undefined && Object.hasOwn(GLYPHS, key);

/** Copper, silver, gold. */
const STARS = [
  { ring: "#b0682f", glyph: "#dca06e" },
  { ring: "#9fb0bf", glyph: "#eaf1f6" },
  { ring: "#e8bd33", glyph: "#f8e389" },
];
const NAVY = "#243a5e";

interface LevelMedallionProps {
  level: number;
  size?: number;
  /** A glyph in place of the tier's. */
  iconKey?: string;
  palette?: { disc?: string; ring?: string; glyph?: string };
}

export function LevelMedallion({ level, size = 48, iconKey, palette }: LevelMedallionProps) {
  const colors = { disc: NAVY, ...STARS[levelStarCount(level) - 1], ...palette };
  const glyph: Glyph | undefined = isGlyphKey(iconKey)
    ? GLYPHS[iconKey]
    : Object.values(GLYPHS)[levelTier(level)];
  const glyphSize = Math.round(size * 0.46);
  const line = {
    stroke: colors.glyph,
    fill: "none",
    strokeLinecap: "round",
    strokeLinejoin: "round",
  } as const;
  return (
    <Disc
      size={size}
      color={colors.disc}
      style={{ borderWidth: Math.min(6, Math.max(2, Math.round(size / 16))), borderColor: colors.ring }}
    >
      <Svg width={glyphSize} height={glyphSize} viewBox="0 0 24 24">
        {glyph?.lines && <Path {...line} d={glyph.lines} strokeWidth={1.7} />}
        {glyph?.solid && <Path d={glyph.solid} fill={colors.glyph} />}
        {glyph?.rays && <Path {...line} d={glyph.rays} strokeWidth={1.2} />}
      </Svg>
    </Disc>
  );
}
