/*
 * Moves the mascot along an arc by turning a leap's numbers into keyframes. Ordinary leaps run on
 * the playback of the whole burst, so their times become shares of its duration. The golden one
 * runs on a playback of his own and ends in one of two ways: onGone when his time is up, or
 * onCatch at the first touch.
 */
import { useRef } from "react";
import { Image, StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { type Playback, Played, type PlayedMotion, usePlayback } from "@/ui/moving/Played";
import type { LeapSpec } from "./compose";

const MASCOT = require("@/assets/app-logo.png");
/**
 * Height for each unit of width, so a mascot of size 76 is about 67 high and leaves the rest of
 * his square box empty below.
 */
const MASCOT_HEIGHT = 434 / 493;

const SAMPLES = Array.from({ length: 11 }, (_, index) => index / 10);

/** Up and down again in an arc, nose first, coming into sight and leaving it at the ends. */
function leapStyle({ start, dur, fromRight, x0, x1, base, peak }: LeapSpec, duration: number): PlayedMotion {
  // Turns a share of the leap into a share of the playback. A leap from 500 to 1500 ms in a
  // playback of 2000 ms has its middle at 0.5.
  const at = (share: number) => (start + share * dur) / duration;
  // The picture faces left, so a clockwise turn lifts its nose. When it is mirrored, the signs
  // must change as well.
  const side = fromRight ? 1 : -1;
  // The factor `1 - (2p - 1)²` is 0 at both ends and 1 in the middle, so y is `base`, then `peak`,
  // then `base` again. At p = 0.1 he has already risen 36% of the way.
  return {
    path: SAMPLES.map((p) => [at(p), x0 + (x1 - x0) * p, base - (base - peak) * (1 - (2 * p - 1) ** 2)]),
    rotate: [
      [at(0), 32 * side],
      [at(1), -32 * side],
    ],
    opacity: [
      [at(0), 0],
      [at(0.1), 1],
      [at(0.9), 1],
      [at(1), 0],
    ],
  };
}

/** He looks to the left, where most of his leaps go. */
const Mascot = ({ spec: { size, fromRight }, isGolden = false }: { spec: LeapSpec; isGolden?: boolean }) => (
  <Image
    source={MASCOT}
    resizeMode="contain"
    accessible={false}
    tintColor={isGolden ? "#F5C97A" : undefined}
    style={[
      styles.picture,
      { width: size, height: size * MASCOT_HEIGHT },
      !fromRight && styles.mirrored,
      isGolden && styles.gilding,
    ]}
  />
);

export function Leap({ playback, spec }: { playback: Playback; spec: LeapSpec }) {
  const box = { width: spec.size, height: spec.size };
  return (
    <Played playback={playback} motion={leapStyle(spec, playback.duration)} style={[styles.place, box]}>
      <Mascot spec={spec} />
    </Played>
  );
}

interface GoldOrvoProps {
  spec: LeapSpec;
  onCatch: (x: number, y: number) => void;
  onGone: () => void;
}

/** The one who can be caught, by touching him. */
export function GoldOrvo({ spec, onCatch, onGone }: GoldOrvoProps) {
  const { size, dur } = spec;
  // This playback begins when he mounts, which is already at his start time. Hence `start` is set
  // to 0 below, or he would wait twice.
  const playback = usePlayback(dur, onGone);
  // A ref changes at once, while state would let a second touch through before the next render.
  const isCaught = useRef(false);
  // The halo has nine stops that alternate between 1 and 1.14, which makes four pulses. The tinted
  // mascot lies half transparent over the plain one, so that his features still show through the
  // gold.
  return (
    <Played
      playback={playback}
      motion={leapStyle({ ...spec, start: 0 }, dur)}
      style={[styles.place, { width: size, height: size }]}
    >
      <Played
        playback={playback}
        motion={{ scale: Array.from({ length: 9 }, (_, eighth) => [eighth / 8, eighth % 2 ? 1.14 : 1]) }}
        style={[
          styles.halo,
          { top: -0.15 * size, left: -0.15 * size, width: 1.3 * size, height: 1.3 * size },
          { borderRadius: 0.65 * size },
        ]}
      />
      <Mascot spec={spec} />
      <Mascot spec={spec} isGolden />
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel="Orvo"
        hitSlop={16}
        style={StyleSheet.absoluteFill}
        onPressIn={({ nativeEvent: { pageX, pageY } }) => {
          if (isCaught.current) return;
          isCaught.current = true;
          onCatch(pageX, pageY);
        }}
      />
    </Played>
  );
}

const styles = StyleSheet.create({
  place: { position: "absolute", top: 0, left: 0 },
  picture: { position: "absolute", top: 0, left: 0 },
  mirrored: { transform: [{ scaleX: -1 }] },
  gilding: { opacity: 0.5 },
  halo: {
    pointerEvents: "none",
    position: "absolute",
    borderWidth: 2,
    borderColor: "rgba(253,230,138,0.95)",
    backgroundColor: "rgba(245,201,122,0.3)",
    boxShadow: "0 0 12px rgba(245,201,122,0.9)",
  },
});
