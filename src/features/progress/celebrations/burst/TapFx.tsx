/*
 * Plays the reward for a catch at the point of the touch: a shower of particles and a chip that
 * rises and fades. Both run on one playback of fixed length, whose end calls onDone so that the
 * owner can take the effect down.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "@/ui/controls/Text";
import { Played, type PlayedMotion, usePlayback } from "@/ui/moving/Played";
import type { TapFxSpec } from "./buildBurst";
import { ShellGlyph } from "./ParticleGlyph";
import { Particles } from "./Particles";

/**
 * Burst adds this to its last resort timer too, so a longer effect is not cut off there.
 */
export const TAP_FX_MS = 1500;

/**
 * Path stops are the share of time, then x and y. The chip pops up quickly, drifts while it can be
 * read, and fades in the last quarter.
 */
const RISE: PlayedMotion = {
  path: [
    [0, 0, 6],
    [0.18, 0, -4],
    [0.75, 0, -14],
    [1, 0, -26],
  ],
  scale: [
    [0, 0.7],
    [0.18, 1.06],
    [0.75, 1],
  ],
  opacity: [
    [0, 0],
    [0.18, 1],
    [0.75, 1],
    [1, 0],
  ],
};

/** What a catch is worth, in a shower of gold. */
export function TapFx({ spec: { x, y, tracks }, onDone }: { spec: TapFxSpec; onDone: () => void }) {
  // The chip's place is 72 by 26, so the offsets of 36 and 43 centre it sideways and put its
  // middle 30 above the touch, clear of the finger.
  const playback = usePlayback(TAP_FX_MS, onDone);
  return (
    <View style={[StyleSheet.absoluteFill, styles.untouched]}>
      <Particles playback={playback} tracks={tracks} />
      <Played playback={playback} motion={RISE} style={[styles.place, { left: x - 36, top: y - 43 }]}>
        <View style={styles.chip}>
          <ShellGlyph size={14} />
          <Text allowFontScaling={false} style={styles.worth}>
            +5
          </Text>
        </View>
      </Played>
    </View>
  );
}

const styles = StyleSheet.create({
  untouched: { pointerEvents: "none" },
  place: { position: "absolute", width: 72, height: 26, alignItems: "center", justifyContent: "center" },
  chip: {
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    height: 24,
    paddingHorizontal: 9,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: "#FCD34D",
    backgroundColor: "#FFFFFF",
    boxShadow: "0 4px 6px rgba(245,158,11,0.35)",
  },
  worth: { fontSize: 13, fontWeight: "700", color: "#B45309" },
});
