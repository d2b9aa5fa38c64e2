import { useEffect } from "react";
import { Animated, Easing } from "react-native";
import Svg, { Path } from "react-native-svg";
import type { SvgStyle } from "@/ui/drawings/brandArt";
import { useAnimatedValue } from "@/ui/motion";
import type { AudioState } from "./cardAudio";

interface AudioStateIconProps {
  state: AudioState;
  size?: number;
  color: string;
  loadingColor?: string;
  playingColor?: string;
  style?: SvgStyle;
}

const AnimatedPath = Animated.createAnimatedComponent(Path);

/** From the inside out: the wave, where it starts while it loads, how long it waits, and its range while it plays. */
const WAVES = [
  { d: "M13.5 9.8 a3 3 0 0 1 0 4.4", idle: 0, low: 0.16, before: 0, after: 180, softest: 0.5 },
  { d: "M15.54 8.46 a5 5 0 0 1 0 7.07", idle: 1, low: 0.24, before: 110, after: 70, softest: 0.72 },
  { d: "M19.07 4.93 a10 10 0 0 1 0 14.14", idle: 1, low: 0.32, before: 220, after: 0, softest: 0.88 },
];

const out = Easing.out(Easing.quad);
const inOut = Easing.inOut(Easing.quad);

/** Parts of a drawing cannot be handed to the animation thread. */
const move = (value: Animated.Value, toValue: number, duration: number, easing: (at: number) => number) =>
  Animated.timing(value, { toValue, duration, easing, useNativeDriver: false, isInteraction: false });

/** A speaker whose waves tell whether a sound is being fetched or heard. */
export function AudioStateIcon({
  state,
  size = 20,
  color,
  loadingColor = "#D97706",
  playingColor = color,
  style,
}: AudioStateIconProps) {
  const stroke = { idle: color, loading: loadingColor, playing: playingColor }[state];
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={stroke}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={style}
    >
      <Path d="M11 5 6 9 2 9 2 15 6 15 11 19 11 5z" />
      {WAVES.map((wave) => (
        <Wave key={wave.d} {...wave} state={state} />
      ))}
    </Svg>
  );
}

function Wave({
  d,
  idle,
  low,
  before,
  after,
  softest,
  state,
}: (typeof WAVES)[number] & { state: AudioState }) {
  const opacity = useAnimatedValue(idle);
  useEffect(() => {
    if (state === "idle") return opacity.setValue(idle);
    const steps =
      state === "loading"
        ? [
            Animated.delay(before),
            move(opacity, 1, 210, out),
            move(opacity, low, 420, inOut),
            Animated.delay(after),
          ]
        : [move(opacity, 1, 320, out), move(opacity, playingLow(softest), 520, inOut)];
    opacity.setValue(state === "loading" ? low : playingLow(softest));
    const loop = Animated.loop(Animated.sequence(steps));
    loop.start();
    return () => loop.stop();
  }, [opacity, state, idle, low, before, after, softest]);
  return <AnimatedPath d={d} opacity={opacity} />;
}

/** The pulse goes from 0.64 to 1; at 0.58 a wave would be at its softest. */
const playingLow = (softest: number) => softest + ((0.64 - 0.58) / (1 - 0.58)) * (1 - softest);
