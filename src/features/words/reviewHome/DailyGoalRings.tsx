import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import Svg, { Circle } from "react-native-svg";
import { useGliding } from "@/features/words/reviewHome/hero/useGliding";
import { useTheme } from "@/theme/ThemeProvider";
import { hasGoal, ratioOf, ringRadii, STROKE_WIDTH } from "./goalRings";

const ICON_SIZE = 13;

interface DailyGoalRingsProps {
  reviewDone: number;
  reviewTotal: number;
  newDone: number;
  newTotal: number;
  size: number;
  strokeWidth?: number;
  renderReviewIcon?: (size: number) => ReactNode;
  renderNewIcon?: (size: number) => ReactNode;
  style?: StyleProp<ViewStyle>;
  /** In the middle. */
  children?: ReactNode;
}

/** The day's goals: outside the words to repeat, inside the new ones. A ring without a goal is not there. */
export function DailyGoalRings({
  reviewDone,
  reviewTotal,
  newDone,
  newTotal,
  size,
  strokeWidth = STROKE_WIDTH,
  renderReviewIcon,
  renderNewIcon,
  style,
  children,
}: DailyGoalRingsProps) {
  const { colors } = useTheme();
  const { outer, inner } = ringRadii(size, strokeWidth);
  const rings = [
    {
      key: "review",
      radius: outer,
      color: colors.accent,
      done: reviewDone,
      total: reviewTotal,
      renderIcon: renderReviewIcon,
    },
    {
      key: "new",
      radius: inner,
      color: colors.warning,
      done: newDone,
      total: newTotal,
      renderIcon: renderNewIcon,
    },
  ].filter(({ total }) => hasGoal(total));
  const middle = size / 2;
  return (
    <View style={[{ width: size, height: size }, style]}>
      <Svg width={size} height={size}>
        {rings.map(({ key, radius, color, done, total }) => (
          <Ring
            key={key}
            middle={middle}
            radius={radius}
            strokeWidth={strokeWidth}
            color={color}
            ratio={ratioOf(done, total)}
          />
        ))}
      </Svg>
      {rings.map(({ key, radius, renderIcon }) =>
        renderIcon ? (
          <View
            key={key}
            style={[styles.icon, { left: middle - ICON_SIZE / 2, top: middle - radius - ICON_SIZE / 2 }]}
          >
            {renderIcon(ICON_SIZE)}
          </View>
        ) : null,
      )}
      <View style={styles.centre}>{children}</View>
    </View>
  );
}

interface RingProps {
  middle: number;
  radius: number;
  strokeWidth: number;
  color: string;
  ratio: number;
}

function Ring({ middle, radius, strokeWidth, color, ratio }: RingProps) {
  const { colors } = useTheme();
  const length = 2 * Math.PI * Math.max(radius, 1);
  const place = { cx: middle, cy: middle, r: Math.max(radius, 1), fill: "none", strokeWidth };
  return (
    <>
      <Circle {...place} stroke={colors.gray200} />
      <Circle cx={middle} cy={middle - radius} r={strokeWidth / 2} fill={color} />
      <Circle
        {...place}
        stroke={color}
        strokeLinecap="round"
        strokeDasharray={`${length}`}
        strokeDashoffset={length * (1 - useGliding(ratio))}
        transform={`rotate(-90 ${middle} ${middle})`}
      />
    </>
  );
}

const styles = StyleSheet.create({
  icon: { position: "absolute", width: ICON_SIZE, height: ICON_SIZE, pointerEvents: "none" },
  centre: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
});
