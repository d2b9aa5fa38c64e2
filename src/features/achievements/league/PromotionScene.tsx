import { StyleSheet, View } from "react-native";
import Svg, { Path, Rect } from "react-native-svg";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { FadeInView } from "@/ui/moving/FadeInView";
import { TierBadge } from "./TierBadge";
import { isDarkWater, TIER_THEMES, tierKeyOf } from "./tiers";

const HEIGHT = 168;

/** The new sea, and Orvo leaping out of it behind the badge. */
export function PromotionScene({ tier, star }: { tier: number; star: number }) {
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  const key = tierKeyOf(tier);
  const { background, foreground } = TIER_THEMES[key];
  return (
    <View aria-hidden style={styles.scene}>
      <View style={[styles.sea, { backgroundColor: background }]}>
        <Svg width="100%" height={HEIGHT} viewBox="0 0 320 168" preserveAspectRatio="xMidYMid slice">
          <Path d={RAYS} fill={foreground} opacity={isDarkWater(key) ? 0.06 : 0.08} />
          <Path
            d="M0 136q20-9 40 0t40 0 40 0 40 0 40 0 40 0 40 0 40 0V168H0Z"
            fill="#3B82C4"
            opacity={0.45}
          />
          <Path
            d="M-20 150q20-9 40 0t40 0 40 0 40 0 40 0 40 0 40 0 40 0 40 0V168H-20Z"
            fill="#3B82C4"
            opacity={0.6}
          />
        </Svg>
        <FadeInView delay={350} duration={250} offsetY={-24} style={StyleSheet.absoluteFill}>
          <Svg width="100%" height={HEIGHT} viewBox="0 0 320 168" preserveAspectRatio="xMidYMid slice">
            {CONFETTI.map(([x, y, turn, color]) => (
              <Rect
                key={x}
                x={x}
                y={y}
                width={10}
                height={6}
                rx={1.5}
                fill={color}
                transform={`rotate(${turn} ${x + 5} ${y + 3})`}
              />
            ))}
          </Svg>
        </FadeInView>
      </View>
      <PopIn animate={!reduceMotion} delay={150} duration={450} from={0.4} peak={1.08} style={styles.orvo}>
        <OrvoPicture name="leap" size={118} />
      </PopIn>
      <View style={styles.badge}>
        <TierBadge tier={tier} star={star} />
      </View>
    </View>
  );
}

/** Twelve, from behind Orvo. */
const RAYS = Array.from({ length: 12 }, (_, index) => {
  const corner = (turn: number) => {
    const angle = ((index + turn) / 12) * 2 * Math.PI;
    return `${(160 + 260 * Math.cos(angle)).toFixed(0)} ${(92 + 260 * Math.sin(angle)).toFixed(0)}`;
  };
  return `M160 92L${corner(0)}L${corner(0.5)}Z`;
}).join("");

const CONFETTI = [
  [28, 34, 20, "#F87171"],
  [62, 76, -30, "#FBBF24"],
  [40, 116, 50, "#60A5FA"],
  [88, 26, 70, "#A3E635"],
  [84, 124, -12, "#F9FAFB"],
  [228, 58, 60, "#A3E635"],
  [262, 30, 25, "#FBBF24"],
  [250, 106, -20, "#F87171"],
  [290, 82, -14, "#93C5FD"],
  [294, 122, 62, "#F9FAFB"],
] as const;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    scene: { alignItems: "center" },
    sea: { width: "100%", height: HEIGHT, overflow: "hidden" },
    orvo: { position: "absolute", top: 16 },
    // It stands across the edge, with a rim.
    badge: { marginTop: -46, padding: 5, borderRadius: 23, backgroundColor: colors.surface },
  });
