/*
 * Shows one particle as a moving view for platforms that draw each with views. The track gives the
 * keyframes and the shape gives the box. Plain shapes are made of background, border and corners
 * alone, while drawings are left to ParticleGlyph. Ring and bubble get one more view inside them.
 */
import { View, type ViewStyle } from "react-native";
import { type Playback, Played } from "@/ui/moving/Played";
import { isGlyph } from "./buildBurst";
import { motionOf } from "./motionOf";
import { ParticleGlyph } from "./ParticleGlyph";
import { BUBBLE_LINE, hexA, ringWidth, shapeBox } from "./shapes";
import type { ParticleShape, ParticleTrack } from "./simulate";

function bodyStyle(shape: ParticleShape, color: string, width: number, height: number): ViewStyle {
  // Half the width makes a full circle of a square box.
  const round = width / 2;
  switch (shape) {
    case "rect":
      return { backgroundColor: color, borderRadius: 1 };
    case "circle":
      return { backgroundColor: color, borderRadius: round };
    // A circle with one square corner, which becomes the tip of the drop at the upper left. The
    // track's rotation has to reckon with that direction.
    case "drop":
      return { backgroundColor: color, borderRadius: round, borderTopLeftRadius: 0 };
    case "fan":
      return { backgroundColor: color, borderTopLeftRadius: height, borderTopRightRadius: height };
    case "diamond":
      return { backgroundColor: color, borderRadius: 1.5 };
    // The centring is for the small turned square that Particle puts inside the ring.
    case "ring":
      return {
        alignItems: "center",
        justifyContent: "center",
        borderColor: color,
        borderWidth: ringWidth(width),
        borderRadius: round,
      };
    case "bubble":
      return {
        borderColor: color,
        borderWidth: BUBBLE_LINE,
        backgroundColor: hexA(color),
        borderRadius: round,
      };
    // Drawings have no body of their own, as a background here would show as a box behind the
    // vector picture.
    default:
      return {};
  }
}

export function Particle({ playback, track }: { playback: Playback; track: ParticleTrack }) {
  const { shape, color, size } = track;
  // The body follows this box, which depends on the shape, while the drawing and the highlight are
  // measured by `size`.
  const box = shapeBox(shape, size);
  return (
    <Played
      playback={playback}
      motion={motionOf(track, playback.duration)}
      style={[placeOf(box), box, bodyStyle(shape, color, box.width, box.height)]}
    >
      {isGlyph(shape) && <ParticleGlyph shape={shape} color={color} size={size} />}
      {shape === "ring" && (
        <View
          style={{
            width: 0.34 * box.width,
            height: 0.34 * box.width,
            backgroundColor: color,
            transform: [{ rotate: "45deg" }],
          }}
        />
      )}
      {shape === "bubble" && <View style={[HIGHLIGHT, highlightBox(size)]} />}
    </Played>
  );
}

/** Its middle lies in the corner from which the path is measured. */
const placeOf = ({ width, height }: { width: number; height: number }): ViewStyle => ({
  position: "absolute",
  top: -height / 2,
  left: -width / 2,
});
const HIGHLIGHT = { position: "absolute", backgroundColor: "rgba(255,255,255,0.9)" } as const;

/**
 * Absolute children are placed from the inner edge of the border, so its width is taken off. The
 * highlight thus begins at 23% of the bubble's outer size: 4.6 from the edge for a size of 20.
 */
const highlightBox = (size: number): ViewStyle => ({
  top: 0.23 * size - BUBBLE_LINE,
  left: 0.23 * size - BUBBLE_LINE,
  width: 0.22 * size,
  height: 0.22 * size,
  borderRadius: 0.11 * size,
});
