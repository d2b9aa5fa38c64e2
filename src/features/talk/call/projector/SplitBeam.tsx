/*
 * Paints the light as one polygon drawn twice: a blurred one for the soft edge, and a sharp one
 * that fades out with distance from the lens. Masks cut the board out of both and hold the sharp
 * one near the lens. A single animated value drives opacity and scale around the lens. The
 * exported wrapper skips drawing while a drag goes on, unless `on` changes, and takes up the
 * newest shape with the first draw after the drag.
 */
import { memo, useEffect, useId } from "react";
import { Animated, PixelRatio, StyleSheet, View, type ViewStyle } from "react-native";
import Svg, { FeGaussianBlur, Filter, G, Mask, Polygon, RadialGradient, Rect, Stop } from "react-native-svg";
import type { SplitColors } from "@/features/talk/call/immersivePalette";
import { radius } from "@/theme/tokens";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { formatBeamPoints, type Point, type ScreenRect } from "./projectorGeometry";

/**
 * `hull`, `lens` and `screen` share the coordinates of a zone that measures `width` by `height`;
 * mixing in window coordinates would tear the light off the projector.
 */
interface SplitBeamProps {
  on: boolean;
  hull: readonly Point[];
  /**
   * The radius at which the gradient ends, meant to be the distance from the lens to the farthest
   * point of the lit side.
   */
  reach: number;
  lens: { cx: number; cy: number };
  width: number;
  height: number;
  /** The light falls beside it. */
  screen: ScreenRect | undefined;
  tone: SplitColors;
}

const BLUR = 12.5;

/** The light between the lens and the board, which comes out of the lens and goes back into it. */
function SplitBeam({ on, hull, reach, lens, width, height, screen, tone }: SplitBeamProps) {
  // Starts at its goal, so a beam that mounts switched on is there at once; later changes of `on`
  // are what move it.
  const shown = useAnimatedValue(on ? 1 : 0);
  useEffect(() => {
    // Coming out takes 450 ms and slows towards the end; going back takes 300 ms at an even pace.
    // The cleanup stops the one before, so two motions never pull at the value together.
    const motion = on
      ? timing(shown, { toValue: 1, duration: 450, easing: easeOut })
      : timing(shown, { toValue: 0, duration: 300, easing: (at) => at });
    motion.start();
    return () => motion.stop();
  }, [on, shown]);

  const id = useId().replace(/\W/g, "");
  // An empty hull means that the lens lies within the board or the board has no area. The check
  // sits below the hooks, so the animated value survives a spell without a beam.
  if (hull.length < 3 || !screen || width <= 0 || height <= 0) return null;

  // Soft as it is, it needs no more than one dot for each point of the layout.
  const density = Math.max(1, PixelRatio.get());
  // At a density of 3, a zone 390 wide is drawn 130 wide and scaled up by 3. The `viewBox` keeps
  // the zone's coordinates, so no point has to be converted.
  const [w, h] = [width / density, height / density];
  // The beam shrinks to 0.3 and not to nothing, which goes unseen because opacity reaches 0 at the
  // same moment.
  const scale = shown.interpolate({ inputRange: [0, 1], outputRange: [0.3, 1] });
  const points = formatBeamPoints(hull);
  const { cx, cy } = lens;
  // `userSpaceOnUse` ties the gradients to the lens in zone coordinates; by default they would
  // stretch with the bounding box of the polygon.
  const light = { cx, cy, fx: cx, fy: cy, gradientUnits: "userSpaceOnUse" } as const;
  // Spans the whole zone for the masks, where white keeps the light and black removes it.
  const everywhere = { x: 0, y: 0, width, height };
  return (
    <Animated.View
      aria-hidden
      style={[styles.layer, { opacity: shown, transform: [{ scale }], transformOrigin: `${cx}px ${cy}px` }]}
    >
      <View style={[styles.surface, { width: w, height: h, transform: [{ scale: density }] }]}>
        <Svg width={w} height={h} viewBox={`0 0 ${width} ${height}`}>
          <RadialGradient id={`${id}fill`} {...light} r={reach}>
            <Stop offset="0" stopColor={tone.beamCore} stopOpacity={0.34} />
            <Stop offset="0.16" stopColor={tone.beam} stopOpacity={0.18} />
            <Stop offset="0.5" stopColor={tone.beam} stopOpacity={0.07} />
            <Stop offset="1" stopColor={tone.beam} stopOpacity={0.02} />
          </RadialGradient>
          <RadialGradient id={`${id}near`} {...light} r={0.62 * reach}>
            <Stop offset="0" stopColor="#fff" stopOpacity={1} />
            <Stop offset="1" stopColor="#fff" stopOpacity={0} />
          </RadialGradient>
          <Mask id={`${id}core`} maskUnits="userSpaceOnUse" {...everywhere}>
            <Rect {...everywhere} fill={`url(#${id}near)`} />
          </Mask>
          <Mask id={`${id}beside`} maskUnits="userSpaceOnUse" {...everywhere}>
            <Rect {...everywhere} fill="#fff" />
            <Rect
              x={screen.left}
              y={screen.top}
              width={screen.width}
              height={screen.height}
              rx={radius.lg}
              fill="#000"
            />
          </Mask>
          <Filter id={`${id}soft`} x="-40%" y="-40%" width="180%" height="180%">
            <FeGaussianBlur stdDeviation={BLUR / density} />
          </Filter>
          <G mask={`url(#${id}beside)`}>
            <Polygon points={points} fill={`url(#${id}fill)`} filter={`url(#${id}soft)`} />
            <Polygon points={points} fill={`url(#${id}fill)`} mask={`url(#${id}core)`} />
          </G>
        </Svg>
      </View>
    </Animated.View>
  );
}

/** While the board is being resized, the light stays as it is. */
export const FrozenSplitBeam = memo(
  ({ frozen, ...beam }: SplitBeamProps & { frozen: boolean }) => <SplitBeam {...beam} />,
  (before, now) => before.frozen && now.frozen && before.on === now.on,
);

/**
 * `surface` scales from its upper left corner; from the centre, the enlarged drawing would slide
 * away from the lens.
 */
const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    pointerEvents: "none",
    // Browsers would paint the blur anew with every step of the way.
    ...({ willChange: "transform, opacity" } as ViewStyle),
  },
  surface: { transformOrigin: "top left" },
});
