import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";
import { isDarkWater, TIER_THEMES, type TierKey } from "./tiers";

const CREATURES: Record<TierKey, number> = {
  shallows: require("@/assets/league/shallows.svg"),
  bay: require("@/assets/league/bay.svg"),
  reef: require("@/assets/league/reef.svg"),
  deep: require("@/assets/league/deep.svg"),
  current: require("@/assets/league/current.svg"),
  hall: require("@/assets/league/hall.svg"),
};

const HILLS = 48;

/** What a tier's water looks like: its hills, its light, and who lives there. */
export function Water({ tier }: { tier: TierKey }) {
  const { isPhone } = useDeviceClass();
  const reduceMotion = useReduceMotion();
  const { foreground } = TIER_THEMES[tier];
  const creature = (
    <Image source={CREATURES[tier]} accessible={false} contentFit="contain" style={styles.picture} />
  );
  return (
    <View aria-hidden style={styles.water}>
      {isDarkWater(tier) && (
        <View style={StyleSheet.absoluteFill}>
          <Svg width="100%" height="100%" viewBox="0 0 360 210" preserveAspectRatio="none">
            <Path d="M176 0H222L172 210H96ZM238 0H284L300 210H226Z" fill={foreground} opacity={0.045} />
          </Svg>
        </View>
      )}
      <View style={styles.hills}>
        <Svg width="100%" height={HILLS} viewBox="0 0 360 48" preserveAspectRatio="none">
          <Path d="M0 30Q90 8 190 24T360 12V48H0Z" fill={foreground} opacity={0.07} />
          <Path d="M0 42Q120 22 230 36T360 28V48H0Z" fill={foreground} opacity={0.09} />
        </Svg>
      </View>
      <View style={[styles.home, isPhone ? styles.phoneHome : styles.tabletHome]}>
        <View style={styles.bubbles}>
          <Svg width={40} height={64} viewBox="0 0 40 64">
            {BUBBLES.map(([x, y, r]) => (
              <Circle
                key={y}
                cx={x}
                cy={y}
                r={r}
                fill="none"
                stroke={foreground}
                strokeWidth={1.5}
                opacity={0.22}
              />
            ))}
          </Svg>
        </View>
        {reduceMotion ? (
          creature
        ) : (
          <Loop duration={5000} motion={DRIFT} style={styles.picture}>
            {creature}
          </Loop>
        )}
      </View>
    </View>
  );
}

/** Up and down, slowest where it turns. */
const DRIFT: LoopMotion = {
  translateY: [0, 0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1].map(
    (at) => [at, 2 * Math.cos(2 * Math.PI * at) - 2] as const,
  ),
};

const BUBBLES = [
  [30, 7, 3],
  [10, 20, 3.5],
  [22, 38, 6],
  [7, 56, 2.5],
] as const;

const styles = {
  water: { ...StyleSheet.absoluteFill, overflow: "hidden", pointerEvents: "none" },
  hills: { position: "absolute", left: 0, right: 0, bottom: 0 },
  home: { position: "absolute", top: 43, height: 84 },
  phoneHome: { right: 14, width: 112 },
  tabletHome: { top: 28, right: 190, width: 157, height: 123 },
  picture: { width: "100%", height: "100%" },
  bubbles: { position: "absolute", right: "100%", top: 8 },
} as const;
