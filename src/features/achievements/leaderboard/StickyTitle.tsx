/*
 * Draws a bar at the top edge with the current board's title between two arrows. The parent holds
 * all the state: progress fades and slides the bar, while isShown decides whether it takes touches
 * and whether its content is covered. An arrow only reports its step through onStep, and the title
 * changes when the parent passes another board.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { Animated, type LayoutChangeEvent, StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Covered } from "@/ui/sheets/Covered";
import { type Ranking, rankingBeside } from "./rankings";

interface StickyTitleProps {
  board: Ranking;
  /** From 0, hidden, to 1, shown. */
  progress: Animated.Value;
  /**
   * Kept apart from progress because touches and covering need a plain boolean at render time,
   * while an animated value moves without rendering. The parent has to keep the two in agreement.
   */
  isShown: boolean;
  /**
   * 1 asks for the next board in the ring, -1 for the one before.
   */
  onStep: (step: 1 | -1) => void;
  /**
   * The bar stays mounted while hidden, so its size is reported before it is first shown.
   */
  onLayout: (event: LayoutChangeEvent) => void;
}

/** Takes over from the title wheel once that has scrolled away. */
export function StickyTitle({ board, progress, isShown, onStep, onLayout }: StickyTitleProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The bar drops into place as it fades in: 8 above at 0, 4 above at 0.5, level at 1.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-8, 0] });
  // The label names the board the arrow leads to, not the direction. The ring wraps, so on
  // weekly_xp the left arrow is labelled with vocabulary, the last board.
  const arrow = (step: 1 | -1) => {
    const Icon = step === 1 ? ChevronRight : ChevronLeft;
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t(rankingBeside(board.key, step).tabLabelKey)}
        hitSlop={8}
        onPress={() => onStep(step)}
        style={dimsWhenPressed(styles.arrow)}
      >
        <Icon size={22} color={colors.leaderboardCrestInk} />
      </AnalyticsPressable>
    );
  };
  return (
    <Animated.View
      onLayout={onLayout}
      style={[
        styles.bar,
        { opacity: progress, transform: [{ translateY }], pointerEvents: isShown ? "auto" : "none" },
      ]}
    >
      <Covered when={!isShown} style={styles.row}>
        {arrow(-1)}
        <ControlText numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.8} style={styles.title}>
          {t(board.tabLabelKey)}
        </ControlText>
        {arrow(1)}
      </Covered>
    </Animated.View>
  );
}

/**
 * The arrows have equal fixed widths and the title takes the rest, which keeps it in the middle of
 * the bar. The background covers whatever scrolls beneath.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: {
      position: "absolute",
      top: 0,
      left: 0,
      right: 0,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.border,
      backgroundColor: colors.background,
    },
    row: { flexDirection: "row", alignItems: "center", paddingHorizontal: 6, paddingVertical: 4 },
    arrow: { width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, alignItems: "center", justifyContent: "center" },
    title: {
      flex: 1,
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.bold,
      textAlign: "center",
      color: colors.leaderboardCrestInk,
    },
  });
