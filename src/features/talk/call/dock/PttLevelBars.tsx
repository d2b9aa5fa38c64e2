import { memo, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { getVoiceInputVolumeSnapshot, subscribeVoiceInputVolume } from "@/audio/levelStore";

/** Quiet speech is to be seen too. */
const CURVE = 0.82;

/** Heights that follow the microphone: each bar has its share of what lies above the least. */
export const barHeights = (level: number, least: number, span: number, shares: readonly number[]): number[] =>
  shares.map((share) => Math.round(least + Math.min(1, Math.max(0, level)) ** CURVE * span * share));

export const useMicrophoneLevel = (): number =>
  useSyncExternalStore(subscribeVoiceInputVolume, getVoiceInputVolumeSnapshot);

const IDLE = [8, 17, 22, 17, 8];
const SHARES = [0.72, 0.9, 1, 0.9, 0.72];

interface PttLevelBarsProps {
  active: boolean;
  color?: string;
}

/** What the microphone hears while the button for speaking is held. */
export const PttLevelBars = memo(function PttLevelBars({ active, color = "#ffffff" }: PttLevelBarsProps) {
  const level = useMicrophoneLevel();
  const heights = active ? barHeights(level, 5, 25, SHARES) : IDLE;
  return (
    <View aria-hidden style={styles.bars}>
      {heights.map((height, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place.
        <View key={place} style={[styles.bar, { height, backgroundColor: color }]} />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  bars: { flexDirection: "row", alignItems: "center", gap: 3 },
  bar: { width: 4, borderRadius: 3 },
});
