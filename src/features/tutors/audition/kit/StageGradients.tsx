/*
 * Paints two gradients in the colours of the palette: one behind a whole sheet, one at the bottom
 * edge under a caption. Both fill a rectangle of the given size and let touches through. On a dark
 * palette the backdrop is an ellipse of light around a point 26% down, stretched about that same
 * point so that its centre stays put; on a light one it is a vertical run.
 */
import { useId } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { LinearGradient, RadialGradient, Rect, Stop } from "react-native-svg";
import type { TutorStagePalette } from "./palette";

interface GradientProps {
  palette: TutorStagePalette;
  width: number;
  height: number;
}

/** Behind the whole sheet: light where the tutor stands. */
export function Backdrop({ palette, width, height, stageH }: GradientProps & { stageH: number }) {
  const id = useId();
  // Turns a distance from the top into a gradient offset from 0 to 1. With a height of 800 and a
  // stageH of 400 the light run starts at 248 / 800 = 0.31 and ends at 410 / 800 = 0.5125. A
  // height of 0 divides by 1 instead.
  const share = (y: number) => String(Math.min(1, y / Math.max(1, height)));
  return (
    <View style={styles.behind}>
      <Svg width={width} height={height}>
        {palette.dark ? (
          <RadialGradient
            id={id}
            cx="0.5"
            cy="0.26"
            fx="0.5"
            fy="0.26"
            r="1"
            gradientUnits="objectBoundingBox"
            gradientTransform="translate(0.5 0.26) scale(1.4 0.58) translate(-0.5 -0.26)"
          >
            <Stop offset="0" stopColor={palette.lift} />
            <Stop offset="0.66" stopColor={palette.bg} />
          </RadialGradient>
        ) : (
          <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
            <Stop offset={share(stageH * 0.62)} stopColor={palette.lift} />
            <Stop offset={share(stageH + 10)} stopColor={palette.bg} />
          </LinearGradient>
        )}
        <Rect width={width} height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

/** Keeps the caption readable that stands before the tutor. */
export function CaptionScrim({ palette, width, height }: GradientProps) {
  // The fill finds its gradient by this id, so two gradients on one page must not share it.
  const id = useId();
  const [middle, bottom] = palette.dark ? [0.6, 0.82] : [0.72, 0.9];
  return (
    <View style={[styles.along, { height }]}>
      <Svg width={width} height={height}>
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={palette.bg} stopOpacity={0} />
          <Stop offset="0.5" stopColor={palette.bg} stopOpacity={middle} />
          <Stop offset="1" stopColor={palette.bg} stopOpacity={bottom} />
        </LinearGradient>
        <Rect width={width} height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  behind: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  along: { position: "absolute", right: 0, bottom: 0, left: 0, pointerEvents: "none" },
});
