/*
 * Turns a track, timed in milliseconds, into keyframes timed as shares of the whole playback; a
 * sparkle swells and shrinks, while other shapes turn and fade.
 */
import type { PlayedMotion } from "@/ui/moving/Played";
import type { ParticleTrack } from "./simulate";

/** What a track is over the whole playback. Its path is that of the particle's middle. */
export function motionOf(track: ParticleTrack, duration: number) {
  const { shape, times, xs, ys, rots, flipTimes, flips = [], start, end } = track;
  const span = end - start;
  // Maps a share of the flight to one of the playback: from 500 to 1500 in a playback of 2000, 0.7
  // gives (500 + 700) / 2000 = 0.6.
  const along = (share: number) => (start + share * span) / duration;
  const path = times.map((time, index) => [time / duration, xs[index] ?? 0, ys[index] ?? 0] as const);
  if (shape === "sparkle") {
    const scale = [0, 0.71, 1, 0.71, 0].map((size, quarter) => [along(quarter / 4), size] as const);
    return { path, scale } satisfies PlayedMotion;
  }
  return {
    path,
    rotate: times.map((time, index) => [time / duration, rots[index] ?? 0] as const),
    scaleY: flipTimes?.map((time, index) => [time / duration, flips[index] ?? 1] as const),
    opacity: [
      [along(0), 0],
      [along(Math.min(120 / span, 0.3)), 1],
      [along(0.7), 1],
      [along(1), 0],
    ] as const,
  } satisfies PlayedMotion;
}
