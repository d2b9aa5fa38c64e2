/*
 * Raises a wave from the bottom edge and lets it run off again. Two motions are laid over each
 * other: the whole wave moves up and down on the burst's playback, while its crest slides sideways
 * in an endless loop. Below the crest lies a plain body with a gradient.
 */
import { Easing, StyleSheet, View } from "react-native";
import Svg, { LinearGradient, Path, Rect, Stop } from "react-native-svg";
import { Loop } from "@/ui/moving/Loop";
import { type Playback, Played } from "@/ui/moving/Played";
import type { WaveSpec } from "./compose";

/**
 * Equals the height of the crest's view box, so the crest is not stretched upwards.
 */
const CREST = 34;
const SAMPLES = 30;
const rise = Easing.bezier(0.3, 0.9, 0.4, 1);
const settle = Easing.bezier(0.42, 0, 0.58, 1);

/** How far below its full height the wave is: it comes up, sinks a little, and runs off. */
export function waveOffset(progress: number, height: number): number {
  // The limits 0.22 and 0.6 apply to the eased progress, not to time. With a height of 100 the
  // offset goes from 105 to 0, sinks to 6 at 0.6, and returns to 105, which is wholly out of
  // sight.
  const at = rise(progress);
  const [high, low] = [1.05 * height, 0.06 * height];
  if (at <= 0.22) return high * (1 - at / 0.22);
  if (at <= 0.6) return low * settle((at - 0.22) / 0.38);
  return low + ((high - low) * (at - 0.6)) / 0.4;
}

/** Eight crests, of which four pass in a turn. */
const crests = (level: number, top: number) =>
  `M0 ${level} Q37.5 ${top} 75 ${level} ${[2, 3, 4, 5, 6, 7, 8].map((n) => `T${75 * n} ${level}`).join(" ")} V34 H0Z`;

interface WaveLayerProps {
  playback: Playback;
  spec: WaveSpec;
  width: number;
  /**
   * Must differ between waves that are shown together, since on the web such ids belong to the
   * whole page.
   */
  gradientId: string;
}

export function WaveLayer({ playback, spec: { start, dur, height }, width, gradientId }: WaveLayerProps) {
  // The keyframes sample the curve at 31 points, moved by `start` and measured against the whole
  // burst.
  const path = Array.from({ length: SAMPLES + 1 }, (_, index) => {
    const progress = index / SAMPLES;
    return [(start + progress * dur) / playback.duration, 0, waveOffset(progress, height)] as const;
  });
  // The picture is two widths wide and its pattern repeats every 150 of 600 units. Sliding by one
  // width, 300 units, ends on the same look, so the loop has no seam.
  const slide = [
    [0, 0],
    [1, -width],
  ] as const;
  // Crest and body overlap by 1 to hide a gap: for a height of 248 that is 34 + 215 - 1. The lower
  // limit of 1 keeps a very low wave from a negative size.
  const body = Math.max(1, height - CREST + 1);
  return (
    <Played playback={playback} motion={{ path }} style={[styles.wave, { width, height }]}>
      <View style={[styles.crest, { width }]}>
        <Loop duration={1400} motion={{ translateX: slide }} style={{ width: 2 * width, height: CREST }}>
          <Svg width={2 * width} height={CREST} viewBox="0 0 600 34" preserveAspectRatio="none">
            <Path d={crests(20, 6)} fill="#9BDCFA" />
            <Path d={crests(24, 12)} fill="#5CC8F6" />
          </Svg>
        </Loop>
      </View>
      <Svg width={width} height={body}>
        <LinearGradient id={gradientId} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#5CC8F6" />
          <Stop offset="1" stopColor="#1A9BD7" />
        </LinearGradient>
        <Rect width={width} height={body} fill={`url(#${gradientId})`} />
      </Svg>
    </Played>
  );
}

const styles = StyleSheet.create({
  wave: { position: "absolute", left: 0, bottom: 0 },
  crest: { height: CREST, marginBottom: -1, overflow: "hidden" },
});
