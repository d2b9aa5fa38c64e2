import { Animated, type LayoutChangeEvent, StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, spacing, topInsetPadding } from "@/theme/tokens";
import { PageContainer } from "@/ui/PageContainer";
import { SheetLip } from "@/ui/SheetLip";
import { type ArticlesSegment, ArticlesSegmentRow } from "./ArticlesSegmentRow";

interface ArticlesStickyTabsProps {
  segments: ArticlesSegment[];
  onSelectSegment: (key: ArticlesSegment["key"]) => void;
  /** From 0, hidden, to 1, shown; the host drives it. */
  progress: Animated.Value;
  /** Otherwise touches go to the content below. */
  interactive: boolean;
  onLayout: (event: LayoutChangeEvent) => void;
}

/** What remains of the hero at the top of the screen once it has scrolled away. */
export function ArticlesStickyTabs({
  segments,
  onSelectSegment,
  progress,
  interactive,
  onLayout,
}: ArticlesStickyTabsProps) {
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-8, 0] });
  return (
    <Animated.View
      onLayout={onLayout}
      aria-hidden={!interactive}
      style={[
        styles.bar,
        {
          paddingTop: topInsetPadding(insets.top),
          opacity: progress,
          transform: [{ translateY }],
          pointerEvents: interactive ? "auto" : "none",
        },
      ]}
    >
      <PageContainer inset>
        <ArticlesSegmentRow segments={segments} onSelect={onSelectSegment} />
      </PageContainer>
      <SheetLip />
    </Animated.View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: {
      position: "absolute",
      top: 0,
      left: 0,
      right: 0,
      paddingBottom: SHEET_LIP_HEIGHT + spacing.sm,
      backgroundColor: colors.articlesHeroBg,
    },
  });
