/*
 * Draws nine blurred ellipses, three layers for each of three groups, and changes their strength
 * on a timer without rendering again. A tick reads the call state and both volumes, hands them to
 * the motion function and passes each changed strength to the layer's dimmer. The link between the
 * two halves is the position in one flat list, group by group and layer by layer, so drawing and
 * motion must keep the same order.
 */
import { useEffect, useId, useRef } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import Svg, { Ellipse, RadialGradient, Stop } from "react-native-svg";
import { getVoiceInputVolumeSnapshot } from "@/audio/levelStore";
import type { Glow } from "@/theme/personaTones";
import { Dimmable } from "@/ui/moving/Dimmable";
import type { Dimmer } from "@/ui/moving/dimming";
import { useLatest } from "@/ui/useLatest";
import { createGlowMotion, GLOW_GROUPS, glowGroupColors } from "./glowMotion";

/**
 * About 30 steps a second.
 */
const TICK_MS = 33;

/**
 * Offset 0 is the middle of the ellipse and 1 its rim. Both lists end at opacity 0, so that no
 * edge shows.
 */
type Stops = [offset: number, opacity: number][];
const OUTER: Stops = [
  [0, 1],
  [0.15, 0.9],
  [0.3, 0.72],
  [0.45, 0.5],
  [0.6, 0.3],
  [0.75, 0.14],
  [0.9, 0.04],
  [1, 0],
];
/**
 * Falls off faster than the outer light: at 0.6 it is down to 0.22, where the other still has 0.3.
 */
const INNER: Stops = [
  [0, 1],
  [0.2, 0.8],
  [0.4, 0.5],
  [0.6, 0.22],
  [0.8, 0.06],
  [1, 0],
];

/** The boxes are shares of the whole. */
const LAYERS = [
  { name: "a", stops: OUTER, box: [-0.06, -0.03, 1, 1] },
  { name: "b", stops: OUTER, box: [0.06, 0.03, 1, 1] },
  { name: "core", stops: INNER, box: [0.13, 0.2, 0.74, 0.6] },
] as const;

interface AvatarGlowProps {
  /** how the call looks */
  state: string;
  /** see `personaGlowHue` */
  hue: Glow;
  theme: "dark" | "light";
  /** how loud the tutor is, from 0 to 1 */
  getPlaybackRms(): number;
  /** Needs a width and a height in numbers. */
  style: StyleProp<ViewStyle>;
}

/** A soft light behind the tutor that follows both voices. */
export function AvatarGlow({ hue, theme, style, ...now }: AvatarGlowProps) {
  // Keeps the gradient ids of two glows apart when both are mounted.
  const id = useId();
  // The timer is set up once, so it has to read the state and the playback getter through this, or
  // it would stay with those of the first render.
  const latest = useLatest(now);
  const lights = useRef<(Dimmer | null)[]>([]);

  useEffect(() => {
    const move = createGlowMotion(Date.now());
    // Remembered for each dimmer and not for each position, so a dimmer that takes over a position
    // gets its strength even if the number has not changed.
    const applied = new WeakMap<Dimmer, number>();
    const timer = setInterval(() => {
      const { state, getPlaybackRms } = latest.current;
      const inputs = { state, mic: getVoiceInputVolumeSnapshot(), playback: getPlaybackRms() };
      move(Date.now(), inputs).forEach((strength, layer) => {
        const light = lights.current[layer];
        // The place is empty while the layer is not mounted, as when the size below is unusable.
        if (!light || applied.get(light) === strength) return;
        applied.set(light, strength);
        light.shine(strength);
      });
    }, TICK_MS);
    return () => clearInterval(timer);
  }, []);

  const { width, height } = StyleSheet.flatten(style) ?? {};
  // The gradients need a size in numbers: "100%" or a missing height draws nothing. This stands
  // after the hooks, which must run on each render.
  if (typeof width !== "number" || typeof height !== "number" || width <= 0 || height <= 0) return null;
  const colors = glowGroupColors(hue, theme);
  return (
    <View style={[styles.glow, style]} aria-hidden>
      {GLOW_GROUPS.flatMap((group, groupIndex) =>
        LAYERS.map(({ name, stops, box: [left, top, wide, high] }, layerIndex) => {
          // One id for each layer, as the ellipse finds its gradient by it.
          const gradient = `${id}-${group}-${name}`;
          const color = `rgb(${colors[group][name].join(",")})`;
          // With a width of 200 the core starts at 26 and is 148 wide; layer "a" starts at -12 and
          // so sticks out on the left.
          const place = {
            left: Math.round(width * left),
            top: Math.round(height * top),
            width: Math.round(width * wide),
            height: Math.round(height * high),
          };
          return (
            <Dimmable
              key={gradient}
              ref={(light) => {
                // Must match the order of the strengths from the motion: the core of "user" is 1 *
                // 3 + 2 = 5.
                lights.current[groupIndex * LAYERS.length + layerIndex] = light;
              }}
              style={[styles.layer, place]}
            >
              <Svg width="100%" height="100%" viewBox="0 0 100 100" preserveAspectRatio="none">
                <RadialGradient id={gradient}>
                  {stops.map(([offset, opacity]) => (
                    <Stop key={offset} offset={offset} stopColor={color} stopOpacity={opacity} />
                  ))}
                </RadialGradient>
                <Ellipse cx={50} cy={50} rx={50} ry={50} fill={`url(#${gradient})`} />
              </Svg>
            </Dimmable>
          );
        }),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  glow: { position: "absolute", pointerEvents: "none" },
  layer: { position: "absolute" },
});
