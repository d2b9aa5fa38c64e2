/*
 * Draws the emblem of a pod as a coloured disc with a shape in the middle. The shape is sought
 * first among the drawings made for emblems, then among the glyphs, and a fish stands in for one
 * that neither table has.
 */
import { Disc } from "@/features/achievements/Disc";
import { entryOf } from "@/services/entryOf";
import { Lighthouse, Orvo, Shell, Starfish, Wave } from "./emblemDrawings";
import { emblemColor, emblemShape } from "./emblems";
import { Glyph, type GlyphName } from "./Glyph";

const DRAWINGS: Partial<Record<string, typeof Orvo>> = {
  orvo: Orvo,
  wave: Wave,
  shell: Shell,
  starfish: Starfish,
  lighthouse: Lighthouse,
};

/**
 * The keys are shapes of emblems, the values names from the table of Glyph; the two can differ, as
 * "sailboat" and "sail-boat" do.
 */
const SHAPE_GLYPHS: Partial<Record<string, GlyphName>> = {
  anchor: "anchor",
  sailboat: "sail-boat",
  flame: "fire",
  star: "star",
};

/** The round sign of a pod, such as "wave:blue". */
export function EmblemBadge({ emblem, size = 40 }: { emblem: string; size?: number }) {
  const { background, drawing } = emblemColor(emblem);
  const shape = emblemShape(emblem);
  const Drawing = entryOf(DRAWINGS, shape);
  // Half the disc in whole points: 15 for a disc of 30, 13 for one of 25.
  const inner = Math.round(size * 0.5);
  return (
    <Disc size={size} color={background}>
      {Drawing ? (
        <Drawing size={inner} color={drawing} />
      ) : (
        <Glyph name={entryOf(SHAPE_GLYPHS, shape) ?? "fish"} size={inner} color={drawing} />
      )}
    </Disc>
  );
}
