/*
 * Draws one particle of a burst by turning its track into motion curves for `Played` and its shape
 * into a box with a style. Shapes that a view's borders cannot form are left to `ParticleGlyph`.
 * The curves count time in shares of the whole playback, so particles that start and end at
 * different moments can share one.
 */
import { View, type ViewStyle } from "react-native";
import { type Playback, Played, type PlayedMotion } from "@/ui/Played";
import { isGlyph } from "./buildBurst";
import { ParticleGlyph } from "./ParticleGlyph";
import type { ParticleShape, ParticleTrack } from "./simulate";

/** Width and height, as shares of the size. Every other shape fills a square. */
const BOXES: { [shape in ParticleShape]?: [width: number, height: number] } = {
  rect: [1, 0.64],
  drop: [0.72, 0.72],
  fan: [0.9, 0.45],
  diamond: [0.55, 0.55],
  ring: [0.8, 0.8],
};

/**
 * A "rect" of size 10 becomes 10 by 6.4; a shape without an entry, such as "circle", becomes 10 by
 * 10.
 */
function shapeBox(shape: ParticleShape, size: number) {
  const [width, height] = BOXES[shape] ?? [1, 1];
  return { width: width * size, height: height * size };
}

/** The colour with little of it left. */
const hexA = (color: string) =>
  `rgba(${[1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16)).join(",")},0.16)`;

function bodyStyle(shape: ParticleShape, color: string, width: number, height: number): ViewStyle {
  const round = width / 2;
  switch (shape) {
    case "rect":
      return { backgroundColor: color, borderRadius: 1 };
    case "circle":
      return { backgroundColor: color, borderRadius: round };
    case "drop":
      return { backgroundColor: color, borderRadius: round, borderTopLeftRadius: 0 };
    // The box is twice as wide as high, so corners with the height as radius meet in the middle
    // and make a half disc.
    case "fan":
      return { backgroundColor: color, borderTopLeftRadius: height, borderTopRightRadius: height };
    case "diamond":
      return { backgroundColor: color, borderRadius: 1.5 };
    case "ring":
      return {
        alignItems: "center",
        justifyContent: "center",
        borderColor: color,
        borderWidth: Math.max(1.5, 0.13 * width),
        borderRadius: round,
      };
    case "bubble":
      return { borderColor: color, borderWidth: 1.4, backgroundColor: hexA(color), borderRadius: round };
    // The remaining shapes are drawn as glyphs inside the box and need no style of their own.
    default:
      return {};
  }
}

/** What a track is over the whole playback. */
function motionOf(
  track: ParticleTrack,
  { width, height }: { width: number; height: number },
  duration: number,
) {
  const { shape, times, xs, ys, rots, flipTimes, flips = [], start, end } = track;
  const span = end - start;
  // Turns a share of the particle's own life into a share of the playback. With start 200, end
  // 1200 and duration 2000, 0.7 gives 900 / 2000 = 0.45.
  const along = (share: number) => (start + share * span) / duration;
  // The track gives the particle's centre, while the view is placed by its top left corner, hence
  // the half box taken off.
  const motion: PlayedMotion = {
    path: times.map((time, index) => [
      time / duration,
      (xs[index] ?? 0) - width / 2,
      (ys[index] ?? 0) - height / 2,
    ]),
  };
  // A sparkle grows and shrinks along half a sine wave, 0.71 being about the sine of 45°. It
  // starts and ends at no size, so it needs no fade, and it returns before any turning is added.
  if (shape === "sparkle") {
    motion.scale = [0, 0.71, 1, 0.71, 0].map((scale, quarter) => [along(quarter / 4), scale]);
    return motion;
  }
  motion.rotate = times.map((time, index) => [time / duration, rots[index] ?? 0]);
  motion.scaleY = flipTimes?.map((time, index) => [time / duration, flips[index] ?? 1]);
  // Fades in over 120 ms, but over no more than 0.3 of the life: a span of 1000 gives 0.12, a span
  // of 300 would give 0.4 and is cut to 0.3. The limit keeps the stops in rising order before 0.7.
  motion.opacity = [
    [along(0), 0],
    [along(Math.min(120 / span, 0.3)), 1],
    [along(0.7), 1],
    [along(1), 0],
  ];
  return motion;
}

export function Particle({ playback, track }: { playback: Playback; track: ParticleTrack }) {
  const { shape, color, size } = track;
  const box = shapeBox(shape, size);
  return (
    <Played
      playback={playback}
      motion={motionOf(track, box, playback.duration)}
      style={[PLACE, box, bodyStyle(shape, color, box.width, box.height)]}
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

const PLACE = { position: "absolute", top: 0, left: 0 } as const;
const HIGHLIGHT = { position: "absolute", backgroundColor: "rgba(255,255,255,0.9)" } as const;

/**
 * Children placed absolutely are measured from inside the border, so the bubble's border of 1.4 is
 * taken off. At size 20 the offset is 3.2, which is 4.6 from the outer edge.
 */
const highlightBox = (size: number): ViewStyle => ({
  top: 0.23 * size - 1.4,
  left: 0.23 * size - 1.4,
  width: 0.22 * size,
  height: 0.22 * size,
  borderRadius: 0.11 * size,
});
