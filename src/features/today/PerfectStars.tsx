import Star from "lucide-react-native/icons/star";
import { type Ref, useEffect, useRef, useState } from "react";
import { Animated, View } from "react-native";
import { CelebratePop } from "@/features/progress/celebrations/CelebratePop";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { spring, timing, useAnimatedValue } from "@/ui/motion";

interface PerfectStarsProps {
  done: number;
  total: number;
  /** Otherwise a new star waits for the learner to come back. */
  isVisible: boolean;
  ref?: Ref<View>;
}

export const STAR_SIZE = 15;
export const STAR_GAP = 4;

/** How much of a perfect day is done. */
export function PerfectStars({ done, total, isVisible, ref }: PerfectStarsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const newest = useNewestStar(done, isVisible);
  const scale = useFullPulse(total > 0 && done >= total, isVisible);
  const label = done < total ? t("today_stars_left", { count: total - done }) : t("today_perfect_day");
  return (
    <View ref={ref} collapsable={false} accessible accessibilityRole="image" accessibilityLabel={label}>
      <Animated.View style={{ flexDirection: "row", gap: STAR_GAP, transform: [{ scale }] }}>
        {[...Array(total).keys()].map((place) => {
          const isFilled = place < done;
          return (
            <CelebratePop key={place} active={place === newest} delay={200} peak={1.7}>
              <Star
                size={STAR_SIZE}
                strokeWidth={1.5}
                color={isFilled ? "#D97706" : colors.border}
                fill={isFilled ? "#FBBF24" : colors.surface}
              />
            </CelebratePop>
          );
        })}
      </Animated.View>
    </View>
  );
}

const POP_MS = 1200;

/** The place of a star that was just filled. */
function useNewestStar(done: number, isVisible: boolean): number | null {
  const [newest, setNewest] = useState<number | null>(null);
  const before = useRef(done);
  useEffect(() => {
    if (!isVisible) return;
    if (done > before.current) setNewest(done - 1);
    before.current = done;
  }, [done, isVisible]);
  useEffect(() => {
    if (newest === null) return;
    const timer = setTimeout(() => setNewest(null), POP_MS);
    return () => clearTimeout(timer);
  }, [newest]);
  return newest;
}

/** The whole strip grows for a moment when the last star comes. */
function useFullPulse(isFull: boolean, isVisible: boolean): Animated.Value {
  const reduceMotion = useReduceMotion();
  const scale = useAnimatedValue(1);
  const wasFull = useRef(isFull);
  useEffect(() => {
    if (!isVisible) return;
    if (isFull && !wasFull.current && !reduceMotion) {
      Animated.sequence([
        timing(scale, { toValue: 1.22, duration: 180 }),
        spring(scale, { toValue: 1, friction: 5, tension: 180 }),
      ]).start();
    }
    wasFull.current = isFull;
  }, [isFull, isVisible, reduceMotion, scale]);
  return scale;
}
