import { StyleSheet, View } from "react-native";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion, Stops } from "@/ui/moving/loopMotion";

const CYCLE_MS = 1400;
const SHIFTS = [0, 0.143, 0.286];

/** Up to the fourth tenth of its turn, down to the eighth, and then at rest; each dot begins a little later. */
function shiftedPulse(shift: number): LoopMotion {
  const along = (low: number, high: number): Stops => {
    const heightAt = (place: number) => {
      const at = (place + 1 - shift) % 1;
      return at < 0.4 ? at / 0.4 : Math.max(0, (0.8 - at) / 0.4);
    };
    const turns = [0, shift, shift + 0.4, shift + 0.8, 1].map((turn) => Math.min(1, turn));
    return [...new Set(turns)].map((place) => [place, low + (high - low) * heightAt(place)]);
  };
  return { opacity: along(0.25, 1), scale: along(0.8, 1.2) };
}
const PULSES = SHIFTS.map(shiftedPulse);

/** The call is being put through. */
export function ConnectingDots() {
  const { textSecondary } = useVoiceImmersiveColors();
  return (
    <View style={styles.dots}>
      {PULSES.map((motion, place) => (
        <Loop
          key={SHIFTS[place]}
          duration={CYCLE_MS}
          motion={motion}
          style={[styles.dot, { backgroundColor: textSecondary }]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  dots: { flexDirection: "row", justifyContent: "center", gap: 8, paddingVertical: 24 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
