/*
 * Shows the state of the call as a coloured ball with moving marks inside. The state is first
 * reduced to one of four looks, and the look then picks the colours, the ripple, the glow and the
 * marks. The learner's bars follow the microphone, the tutor's bars and the thinking dots pulse on
 * a timed loop, and the idle bars stand still.
 */
import { StyleSheet, View } from "react-native";
import { useVoiceImmersiveColors, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { splitHexA } from "@/features/tutors/splitColors";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";
import type { RealtimeVoiceVisualState } from "@/voice/session/visualState";
import { barHeights, useMicrophoneLevel } from "./PttLevelBars";
import { useStaggerLoop } from "./useStaggerLoop";

export type CallVisualState = RealtimeVoiceVisualState | "listening";
type BallLook = "learner" | "tutor" | "thinking" | "idle";

/**
 * Partial on purpose: a state without an entry falls back to `idle` in `StateBall`, so a new state
 * shows a resting ball until it gets a look here.
 */
const LOOKS: Partial<Record<CallVisualState, BallLook>> = {
  hearing: "learner",
  listening: "learner",
  speaking: "tutor",
  thinking: "thinking",
  connecting: "thinking",
};

/**
 * Thinking has a ball of its own but shares the tutor's ink.
 */
const lookOf = (look: BallLook, colors: VoiceImmersiveColors) =>
  ({
    learner: { ball: colors.ballUserBg, ink: colors.ballUserFg },
    tutor: { ball: colors.ballAiBg, ink: colors.ballAiFg },
    thinking: { ball: colors.ballThinkBg, ink: colors.ballAiFg },
    idle: { ball: colors.ballIdleBg, ink: colors.ballIdleBar },
  })[look];

/** Whose turn it is, at a glance. */
export function StateBall({ state, size }: { state: CallVisualState; size: number }) {
  const colors = useVoiceImmersiveColors();
  const look = LOOKS[state] ?? "idle";
  const { ball, ink } = lookOf(look, colors);
  // The glow takes the colour of the ink, not of the ball, and its strength follows the palette's
  // `glowScale`.
  const glows = look === "learner" || look === "tutor";
  const circle = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View>
      {look === "learner" && (
        <Loop
          duration={1600}
          motion={RIPPLE}
          style={[styles.ripple, circle, { borderColor: colors.ballUserRipple }]}
        />
      )}
      <View
        style={[
          styles.ball,
          circle,
          { backgroundColor: ball },
          glows && { boxShadow: `0 0 14px ${splitHexA(ink, 0.5 * colors.glowScale)}` },
          look === "idle" && styles.resting,
        ]}
      >
        {look === "learner" && <LearnerBars color={ink} />}
        {look === "tutor" && <TutorBars color={ink} />}
        {look === "thinking" && <ThinkingDots color={ink} />}
        {look === "idle" && <Bars heights={IDLE_BARS} color={ink} opacity={0.5} />}
      </View>
    </View>
  );
}

/** Fast at first, as a wave that leaves a stone. */
const easeOut = (t: number) => t * (2 - t);
/**
 * The loop takes stops, not a function, so the curve is sampled at nine points. At t = 0.5
 * `easeOut` gives 0.75, which makes the ripple 1 + 0.6 × 0.75 = 1.45 times as large and its
 * opacity 0.7 × 0.25 = 0.175. At the end it is 1.6 times as large and gone.
 */
const along = [0, 0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1];
const RIPPLE: LoopMotion = {
  scale: along.map((t) => [t, 1 + 0.6 * easeOut(t)]),
  opacity: along.map((t) => [t, 0.7 * (1 - easeOut(t))]),
};

const IDLE_BARS = [8, 12, 9];
const TUTOR_BARS = [10, 16, 12];

function Bars({ heights, color, opacity }: { heights: number[]; color: string; opacity?: number }) {
  return (
    <View style={[styles.bars, { opacity }]}>
      {heights.map((height, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place.
        <View key={place} style={[styles.bar, { height, backgroundColor: color }]} />
      ))}
    </View>
  );
}

/**
 * A component of its own, so that the microphone is followed just while the learner's look shows,
 * and a new level renders these bars and not the whole ball. Silence gives 7, 7, 7 and the full
 * level 22, 28, 24.
 */
const LearnerBars = ({ color }: { color: string }) => (
  <Bars color={color} heights={barHeights(useMicrophoneLevel(), 7, 21, [0.7, 1, 0.8])} />
);

function TutorBars({ color }: { color: string }) {
  // Delays of 0, 150 and 300 ms. They serve as keys too, so the stagger must not be 0. The count
  // has to match `TUTOR_BARS`, which gives each bar its height by place.
  const pulses = useStaggerLoop(3, 150, 620);
  return (
    <View style={styles.bars}>
      {pulses.map((pulse, place) => (
        <Loop
          key={pulse.delay}
          {...pulse}
          style={[styles.bar, { height: TUTOR_BARS[place], backgroundColor: color }]}
        />
      ))}
    </View>
  );
}

function ThinkingDots({ color }: { color: string }) {
  // Slower than the tutor's bars: delays of 0, 200 and 400 ms, and 1200 ms for one pulse.
  const pulses = useStaggerLoop(3, 200, 1200);
  return (
    <View style={styles.dots}>
      {pulses.map((pulse) => (
        <Loop key={pulse.delay} {...pulse} style={[styles.dot, { backgroundColor: color }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  ball: { alignItems: "center", justifyContent: "center" },
  resting: { transform: [{ scale: 0.8 }] },
  ripple: { position: "absolute", borderWidth: 1.5, pointerEvents: "none" },
  bars: { flexDirection: "row", alignItems: "center", gap: 3 },
  bar: { width: 3.5, borderRadius: 2 },
  dots: { flexDirection: "row", gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
