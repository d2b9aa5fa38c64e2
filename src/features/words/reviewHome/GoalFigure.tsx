import RotateCw from "lucide-react-native/icons/rotate-cw";
import Sparkles from "lucide-react-native/icons/sparkles";
import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { Porthole } from "@/features/words/reviewHome/hero/Porthole";
import { GLIDE_MS } from "@/features/words/reviewHome/hero/useGliding";
import { LAYOUT_MAX_WIDTHS, useDeviceClass, useWindowDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { easeInOut, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { CountUpText } from "./CountUpText";
import { DailyGoalRings } from "./DailyGoalRings";
import { hasGoal, ringRadii, STROKE_WIDTH } from "./goalRings";

interface GoalFigureProps {
  review: { done: number; total: number };
  fresh: { done: number; total: number };
  percent: number;
  isLoading: boolean;
}

const SEA_GAP = 6;

const ringSize = (windowWidth: number): number =>
  Math.max(160, Math.round((Math.min(windowWidth, LAYOUT_MAX_WIDTHS.sheetConfirm) - 2 * spacing.lg) * 0.6));

/** How far the day has got: the rings, the sea that rises inside them, and Orvo beside them. */
export function GoalFigure({ review, fresh, percent, isLoading }: GoalFigureProps) {
  const size = ringSize(useWindowDeviceClass().width);
  const { outer, inner } = ringRadii(size);
  const innermost = hasGoal(fresh.total) || isLoading ? inner : outer;
  const sea = 2 * (innermost - STROKE_WIDTH / 2 - SEA_GAP);
  return (
    <View style={styles.figure}>
      <DailyGoalRings
        reviewDone={review.done}
        reviewTotal={review.total}
        newDone={fresh.done}
        newTotal={fresh.total}
        size={size}
        renderReviewIcon={(iconSize) => <RotateCw size={iconSize} strokeWidth={2.6} color="#FFFFFF" />}
        renderNewIcon={(iconSize) => <Sparkles size={iconSize} strokeWidth={2.4} color="#FFFFFF" />}
      >
        <Porthole size={sea} percent={percent} />
        <View style={styles.middle}>
          {isLoading ? (
            <Text allowFontScaling={false} style={styles.number}>
              —
            </Text>
          ) : (
            <View style={styles.percentage}>
              <CountUpText value={percent} style={styles.number} />
              <Text allowFontScaling={false} weight="bold" style={styles.sign}>
                %
              </Text>
            </View>
          )}
        </View>
      </DailyGoalRings>
      {isLoading ? null : <OrvoBeside percent={percent} />}
    </View>
  );
}

/** He hops once the rings have filled. */
function OrvoBeside({ percent }: { percent: number }) {
  const { isPhone } = useDeviceClass();
  const reduceMotion = useReduceMotion();
  const lift = useAnimatedValue(0);
  useEffect(() => {
    if (reduceMotion || percent === 0) return;
    const hop = Animated.sequence([
      Animated.delay(GLIDE_MS),
      timing(lift, { toValue: -9, duration: 150, easing: easeOut }),
      timing(lift, { toValue: 0, duration: 190, easing: easeInOut }),
    ]);
    hop.start();
    return () => {
      hop.stop();
      lift.setValue(0);
    };
  }, [percent, reduceMotion, lift]);

  const width = isPhone ? 74 : 104;
  const name = percent === 0 ? "duel" : percent < 100 ? "pompoms" : "medal";
  return (
    <Animated.View style={[styles.orvo, { right: 18 - width, transform: [{ translateY: lift }] }]}>
      <OrvoPicture name={name} size={width} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  figure: { alignSelf: "center" },
  middle: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  percentage: { flexDirection: "row", alignItems: "baseline" },
  number: { fontSize: 32, lineHeight: 38, fontWeight: "800", fontVariant: ["tabular-nums"] },
  sign: { fontSize: 17 },
  orvo: { position: "absolute", bottom: -4, pointerEvents: "none" },
});
