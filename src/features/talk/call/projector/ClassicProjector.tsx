import { Animated, Easing, StyleSheet, View } from "react-native";
import type { SplitColors, VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";

/** The width that the drawing was made for. */
const DRAWN_WIDTH = 46;

/** Where the lens sits in a projector of this width. */
export const lensOffset = (width: number) => ({
  x: (15 * width) / DRAWN_WIDTH,
  y: (13 * width) / DRAWN_WIDTH,
});

const breath = Easing.inOut(Easing.sin);
const STEPS = 10;
const BREATHING: LoopMotion = {
  opacity: Array.from({ length: 2 * STEPS + 1 }, (_, step) => [
    step / (2 * STEPS),
    0.12 + 0.43 * breath(step <= STEPS ? step / STEPS : 2 - step / STEPS),
  ]),
};

interface ClassicProjectorProps {
  on: boolean;
  width: number;
  palette: VoiceImmersiveColors;
  tone: SplitColors;
  /** 1 at rest */
  lensScale: Animated.Value;
}

export function ClassicProjector({ on, width, palette, tone, lensScale }: ClassicProjectorProps) {
  const u = width / DRAWN_WIDTH;
  /** from the drawing's upper left corner */
  const place = (left: number, top: number, w: number, h: number) => ({
    left: left * u,
    top: top * u,
    width: w * u,
    height: h * u,
  });
  const disc = (cx: number, cy: number, size: number) => ({
    ...place(cx - size / 2, cy - size / 2, size, size),
    borderRadius: (size / 2) * u,
  });
  const off = palette.ballIdleBar;
  return (
    <View aria-hidden style={[styles.projector, { width, height: 29 * u }]}>
      {[9, DRAWN_WIDTH - 16].map((left) => (
        <View key={left} style={[styles.foot, place(left, 26, 7, 3), { backgroundColor: off }]} />
      ))}
      <View
        style={[
          styles.body,
          place(0, 0, DRAWN_WIDTH, 26),
          { borderRadius: 9 * u, borderColor: palette.projectorDeviceBorder },
          { backgroundColor: palette.projectorDeviceBg },
        ]}
      />
      {on && (
        <View style={[styles.part, styles.glow, disc(15, 13, 32), { backgroundColor: tone.beamCore }]} />
      )}
      <Animated.View
        style={[
          styles.part,
          styles.lens,
          disc(15, 13, 16),
          { transform: [{ scale: lensScale }] },
          on
            ? { borderColor: tone.beam, backgroundColor: tone.beamCore }
            : { borderColor: off, backgroundColor: palette.projectorLensOff },
        ]}
      />
      {on && (
        <Loop
          duration={3000}
          motion={BREATHING}
          style={[styles.part, place(30, 7.5, 11, 11), { borderRadius: 5 * u, backgroundColor: tone.led }]}
        />
      )}
      <View
        style={[
          styles.part,
          disc(35.5, 13, 5),
          on ? { backgroundColor: tone.led } : { borderWidth: 1, borderColor: off },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  projector: { pointerEvents: "none" },
  part: { position: "absolute" },
  body: { position: "absolute", borderWidth: 1 },
  foot: { position: "absolute", borderBottomLeftRadius: 2, borderBottomRightRadius: 2, opacity: 0.7 },
  glow: { opacity: 0.22 },
  lens: { borderWidth: 2 },
});
