/*
 * Draws the light behind whatever a card celebrates: a soft disc and a wheel of rays, both around
 * one centre. The place is a square put about the given middle, and disc and rays fill it with the
 * colour of their kind. They are separate components, so a card can move each on its own clock or
 * leave both still.
 */
import { type ReactNode, useId } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Path, RadialGradient, Stop } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { Glow } from "./effects";

/** What is celebrated has its own light; in the dark less of it is needed. */
const LIGHTS = {
  growth: { light: "#5CCB9A", dark: "#00D67E" },
  hidden: { light: "#7DD3FC", dark: "#38BDF8" },
  level: { light: "#F2D06B", dark: "#E8BD33" },
};
/**
 * Follows the keys of `LIGHTS`, so a new kind needs just an entry there.
 */
export type LightKind = keyof typeof LIGHTS;

/**
 * Half the width of the disc. It is 272 wide in a place of 408, so it sits 204 - 136 = 68 from
 * each edge.
 */
const DISC = 136;
const REACH = 204;
const RAYS = 14;

/**
 * `share` weakens the light in dark mode: the rays' opacity of 0.34 becomes 0.17.
 */
function useLight(kind: LightKind) {
  const { isDark } = useTheme();
  return { color: LIGHTS[kind][isDark ? "dark" : "light"], share: isDark ? 0.5 : 1 };
}

/** Lies behind the card's texts, about the middle of what is celebrated. */
export const LightPlace = ({ middle, children }: { middle: number; children: ReactNode }) => (
  <View style={[styles.place, { top: middle - REACH }]}>{children}</View>
);

export function LightDisc({ kind }: { kind: LightKind }) {
  const { color, share } = useLight(kind);
  return (
    <View style={styles.disc}>
      <Glow color={color} strength={0.5 * share} />
    </View>
  );
}

export function LightRays({ kind }: { kind: LightKind }) {
  const { color, share } = useLight(kind);
  // Gradients are found by id, so each instance needs its own, or two lights could end up sharing
  // a colour.
  const id = useId();
  return (
    <Svg width={2 * REACH} height={2 * REACH} viewBox="-100 -100 200 200">
      <RadialGradient id={id} cx="0" cy="0" r="100" gradientUnits="userSpaceOnUse">
        <Stop offset="0" stopColor={color} stopOpacity={0.34 * share} />
        <Stop offset="0.35" stopColor={color} stopOpacity={0.34 * share} />
        <Stop offset="1" stopColor={color} stopOpacity={0} />
      </RadialGradient>
      <Path d={RAYS_D} fill={`url(#${id})`} />
    </Svg>
  );
}

/**
 * Turns a share of a full circle into a point on the edge of the 200 by 200 view box. The first
 * ray starts at -0.25 / 14 of a turn, which gives "99.4 -11.2". `RAYS_D` calls this while the
 * module loads, so it must be defined above it.
 */
const point = (turn: number) =>
  `${(100 * Math.cos(turn * 2 * Math.PI)).toFixed(1)} ${(100 * Math.sin(turn * 2 * Math.PI)).toFixed(1)}`;

/** Each ray is as wide as the gap beside it. */
const RAYS_D = Array.from(
  { length: RAYS },
  (_, index) => `M0 0L${point((index - 0.25) / RAYS)}L${point((index + 0.25) / RAYS)}Z`,
).join("");

/**
 * The negative margin of half the width centres the place horizontally, and touches pass through
 * it.
 */
const styles = StyleSheet.create({
  place: {
    position: "absolute",
    left: "50%",
    width: 2 * REACH,
    height: 2 * REACH,
    marginLeft: -REACH,
    pointerEvents: "none",
  },
  disc: {
    position: "absolute",
    top: REACH - DISC,
    left: REACH - DISC,
    width: 2 * DISC,
    height: 2 * DISC,
  },
});
