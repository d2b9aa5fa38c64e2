/*
 * Draws the short light effects of a card: a glow, a growing ring, a flash, a band that sweeps
 * across a round window, and a set of sparks. Apart from the still glow, each gives Passing a
 * motion function that lays its stops over a span of milliseconds. The first number of a stop is a
 * share of that span, the rest are the values reached there. No effect keeps state or starts a
 * timer; the times come in as props.
 */
import { useId } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Circle, Polygon, RadialGradient, Stop } from "react-native-svg";
import { Passing } from "./CardClock";

const GOLD = "#F2C14E";
const WHITE = "#FFFFFF";

interface GlowProps {
  color: string;
  /** in the middle */
  strength: number;
  /** Where it has faded to nothing, as a share of the radius. */
  reach?: number;
}

/** Light that fills its box from the middle. */
export function Glow({ color, strength, reach = 1 }: GlowProps) {
  // The fill finds its gradient by this id, so each glow needs one of its own. With a shared id,
  // two glows could end up with the same colour.
  const id = useId();
  return (
    <Svg width="100%" height="100%" viewBox="0 0 100 100">
      <RadialGradient id={id} cx="50" cy="50" r="50" gradientUnits="userSpaceOnUse">
        <Stop offset="0" stopColor={color} stopOpacity={strength} />
        <Stop offset={reach} stopColor={color} stopOpacity={0} />
      </RadialGradient>
      <Circle cx="50" cy="50" r="50" fill={`url(#${id})`} />
    </Svg>
  );
}

interface Span {
  /** Milliseconds from the card's opening. */
  start: number;
  end: number;
}

/**
 * The ring starts at an opacity of 0.6, not 0, so it needs appearing, which puts a stop of 0 just
 * before the span. With during alone nothing would say that it is hidden until then.
 */
export const Ring = ({ start, end, color = "rgba(255,255,255,0.75)" }: Span & { color?: string }) => (
  <Passing
    style={[styles.ring, { borderColor: color }]}
    motion={({ appearing, during }) => ({
      opacity: appearing(start, end, [
        [0, 0.6],
        [1, 0],
      ]),
      scale: during(start, end, [
        [0, 0.74],
        [1, 1.42],
      ]),
    })}
  />
);

/**
 * Both ends have an opacity of 0, so during is enough here. Light and size share the stop at 0.35:
 * in a span from 1000 to 1400 ms the flash is brightest at 1140 ms.
 */
export const Flash = ({ start, end }: Span) => (
  <Passing
    style={styles.flash}
    motion={({ during }) => ({
      opacity: during(start, end, [
        [0, 0],
        [0.35, 0.8],
        [1, 0],
      ]),
      scale: during(start, end, [
        [0, 0.6],
        [0.35, 1],
        [1, 1.18],
      ]),
    })}
  >
    <Glow color={WHITE} strength={0.95} reach={0.62} />
  </Passing>
);

/**
 * The outer view clips and stays put while the band travels through it from left to right. The
 * band is taller than its window, which leaves room for the tilt of the bar inside.
 */
export const Shine = ({ start, end }: Span) => (
  <View style={styles.shineWindow}>
    <Passing
      style={styles.shine}
      motion={({ during }) => ({
        path: during(start, end, [
          [0, -140, 0],
          [1, 150, 0],
        ]),
        opacity: during(start, end, [
          [0, 0],
          [0.18, 0.55],
          [0.82, 0.55],
          [1, 0],
        ]),
      })}
    >
      <View style={styles.shineBar} />
    </Passing>
  </View>
);

/**
 * SparkSet uses left as the React key, so no two entries may share it. The order counts as well,
 * since a smaller count takes the first ones; a count above the length of the list adds nothing.
 */
const SPARKS = [
  { left: "10%", top: "8%", size: 14, color: GOLD },
  { left: "84%", top: "14%", size: 10, color: WHITE },
  { left: "90%", top: "58%", size: 14, color: GOLD },
  { left: "4%", top: "52%", size: 9, color: WHITE },
  { left: "22%", top: "86%", size: 11, color: GOLD },
  { left: "72%", top: "88%", size: 9, color: GOLD },
] as const;
const SPARK_MS = 500;

interface SparkSetProps {
  start: number;
  /** from one spark to the next */
  step: number;
  count: number;
}

export const SparkSet = ({ start: first, step, count }: SparkSetProps) =>
  SPARKS.slice(0, count).map(({ left, top, size, color }, index) => {
    // Each spark lasts SPARK_MS whatever the step is, so a shorter step makes them overlap. With a
    // start of 1000 and a step of 120, the third one runs from 1240 to 1740 ms.
    const start = first + index * step;
    return (
      <Passing
        key={left}
        style={{ position: "absolute", left, top, width: size, height: size }}
        motion={({ during }) => {
          // Opacity, scale and turn pass through the same three stops, so the spark is at its
          // brightest and largest at the same moment.
          const flare = (from: number, peak: number, to: number) =>
            during(start, start + SPARK_MS, [
              [0, from],
              [0.45, peak],
              [1, to],
            ]);
          return { opacity: flare(0, 1, 0), scale: flare(0.2, 1.08, 0.5), rotate: flare(0, 28, 60) };
        }}
      >
        <Svg width={size} height={size} viewBox="0 0 100 100">
          <Polygon points="50,0 61,39 100,50 61,61 50,100 39,61 0,50 39,39" fill={color} />
        </Svg>
      </Passing>
    );
  });

const styles = StyleSheet.create({
  ring: { ...StyleSheet.absoluteFill, borderWidth: 2, borderRadius: 999 },
  flash: { position: "absolute", top: "-12%", left: "-12%", width: "124%", height: "124%" },
  shineWindow: { ...StyleSheet.absoluteFill, overflow: "hidden", borderRadius: 999 },
  shine: { position: "absolute", top: "-25%", left: "30%", width: 64, height: "150%" },
  shineBar: { flex: 1, backgroundColor: WHITE, transform: [{ rotate: "22deg" }] },
});
