/*
 * Draws a tutor's picture in a round frame with a soft light behind it, either at rest or
 * breathing. Both forms stack the same glow and ring in a box of fixed size; the pulsing one wraps
 * each of them in a loop of equal length. The loops run on tables of stops worked out once, when
 * the module loads.
 */
import { useId } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import Svg, { Circle, RadialGradient, Stop } from "react-native-svg";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import { type LoopMotion, loopEasings, type Stops } from "@/ui/moving/loopMotion";

interface TutorRingProps {
  source: ImageSourcePropType | null;
  /** Somebody is coming to life. */
  isPulsing?: boolean;
}

/** A tutor's face in a ring of light. */
export function TutorRing({ source, isPulsing = false }: TutorRingProps) {
  const styles = useThemedStyles(createStyles);
  // While pulsing, a missing picture leaves the ring empty. At rest the image component is drawn
  // even with null and has to cope with it.
  const ring = (
    <View style={styles.ring}>
      {source || !isPulsing ? <PersonaAvatarImage source={source} style={styles.picture} /> : null}
    </View>
  );
  // The resting glow has the opacity 0.35 at which the pulse begins, so change the two together.
  if (!isPulsing) {
    return (
      <View style={styles.place}>
        <View style={[styles.glow, styles.still]}>
          <Glow />
        </View>
        {ring}
      </View>
    );
  }
  return (
    <View style={styles.place}>
      <Loop duration={PULSE_MS} motion={GLOW_PULSE} style={styles.glow}>
        <Glow />
      </Loop>
      <Loop duration={PULSE_MS} motion={RING_PULSE}>
        {ring}
      </Loop>
    </View>
  );
}

function Glow() {
  const { colors } = useTheme();
  // Gradients are looked up by id, so each glow needs its own; on the web several drawings share
  // one document.
  const id = useId();
  return (
    <Svg width={GLOW} height={GLOW}>
      <RadialGradient id={id}>
        <Stop offset="0.55" stopColor={colors.accent} stopOpacity={0.75} />
        <Stop offset="1" stopColor={colors.accent} stopOpacity={0} />
      </RadialGradient>
      <Circle cx={GLOW / 2} cy={GLOW / 2} r={GLOW / 2} fill={`url(#${id})`} />
    </Svg>
  );
}

/**
 * The glow reaches 30 points past the ring on each side. Its light starts to fade at 0.55 × 98,
 * about 54 points from the centre, which is still behind the ring's radius of 68.
 */
const RING = 136;
const GLOW = 196;
/** there and back */
const PULSE_MS = 2800;

/** To a value and back, softly at either end. */
const swell = (from: number, to: number): Stops =>
  Array.from({ length: 25 }, (_, step) => {
    // The inner term climbs from 0 to 1 at half time and falls back: 0.25 gives 0.5, 0.5 gives 1,
    // 1 gives 0. First and last stop are therefore equal, and the loop restarts without a jump.
    const at = step / 24;
    return [at, from + (to - from) * loopEasings.easeInOut(1 - Math.abs(1 - 2 * at))] as const;
  });

const GLOW_PULSE: LoopMotion = { scale: swell(1, 1.18), opacity: swell(0.35, 0.7) };
const RING_PULSE: LoopMotion = { scale: swell(1, 1.06) };

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    place: { width: GLOW, height: GLOW, alignItems: "center", justifyContent: "center" },
    glow: { position: "absolute", width: GLOW, height: GLOW },
    still: { opacity: 0.35 },
    ring: {
      width: RING,
      height: RING,
      padding: 4,
      borderWidth: 3,
      borderColor: colors.accent,
      borderRadius: RING / 2,
      backgroundColor: colors.surface,
    },
    picture: { width: "100%", height: "100%", borderRadius: RING / 2 },
  });
