/*
 * Plays a moving picture and lays three gradients over it, so that it runs out into the colours
 * around it. The picture itself is not masked: the gradients are paint in the given colours, which
 * must therefore match the background. Pausing goes through the ref of the image.
 */
import { Image } from "expo-image";
import { useEffect, useId, useRef } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";

interface StageMotionProps {
  source: ImageSourcePropType;
  width: number;
  height: number;
  /** what the picture runs out into, at its sides and at the bottom */
  edgeColor: string;
  bottomColor: string;
  paused: boolean;
  onLoad: () => void;
  onError: () => void;
}

/** A moving picture of a tutor. */
export function StageMotion({
  source,
  width,
  height,
  edgeColor,
  bottomColor,
  paused,
  onLoad,
  onError,
}: StageMotionProps) {
  const id = useId();
  const picture = useRef<Image>(null);
  // autoplay covers the start; this effect follows later changes of paused.
  useEffect(() => {
    // Browsers cannot hold a moving picture.
    const step = paused ? picture.current?.stopAnimating() : picture.current?.startAnimating();
    // The step is undefined when there is no image yet, and a refusal is swallowed so that it does
    // not become an unhandled rejection.
    step?.catch(() => {});
  }, [paused]);

  // Maps offsets to the opacity of the covering colour, where 1 hides the picture. At 0.73 of the
  // height, halfway from 0.64 to 0.82, the bottom covers 0.25.
  const stops = {
    top: { color: edgeColor, at: { 0: 1, 0.045: 0 } },
    bottom: { color: bottomColor, at: { 0.64: 0, 0.82: 0.5, 0.97: 1 } },
    sides: { color: edgeColor, at: { 0: 1, 0.18: 0, 0.82: 0, 1: 1 } },
  };
  return (
    <View style={StyleSheet.absoluteFill}>
      <Image
        ref={picture}
        source={source as number}
        autoplay={!paused}
        contentFit="cover"
        transition={160}
        onLoad={onLoad}
        onError={onError}
        style={StyleSheet.absoluteFill}
      />
      <Svg width={width + 1} height={height + 1} style={[StyleSheet.absoluteFill]}>
        {Object.entries(stops).map(([name, { color, at }]) => {
          // The sides run from left to right, the others downwards. The offsets are sorted below
          // because an object lists the keys 0 and 1 before fractions such as 0.18, and stops have
          // to ascend.
          const end = name === "sides" ? { x2: "1", y2: "0" } : { x2: "0", y2: "1" };
          return (
            <LinearGradient key={name} id={id + name} x1="0" y1="0" {...end}>
              {Object.entries(at)
                .sort(([a], [b]) => Number(a) - Number(b))
                .map(([offset, opacity]) => (
                  <Stop key={offset} offset={offset} stopColor={color} stopOpacity={opacity} />
                ))}
            </LinearGradient>
          );
        })}
        {Object.keys(stops).map((name) => (
          <Rect key={name} width={width + 1} height={height + 1} fill={`url(#${id}${name})`} />
        ))}
      </Svg>
    </View>
  );
}
