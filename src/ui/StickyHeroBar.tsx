import type { ReactNode } from "react";
import { Animated, type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, spacing, topInsetPadding } from "@/theme/tokens";
import { HeroFade } from "./HeroFade";
import { Covered } from "./sheets/Covered";
import { SheetLip } from "./sheets/SheetLip";

export interface StickyHeroBarProps {
  /** From 0, hidden, to 1, shown; the host drives it. */
  progress: Animated.Value;
  /** Otherwise touches go to the content below. */
  interactive: boolean;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** What remains of a hero at the top of the screen once it has scrolled away. */
export function StickyHeroBar({
  progress,
  interactive,
  onLayout,
  color,
  children,
}: StickyHeroBarProps & { color: keyof ThemeColors; children: ReactNode }) {
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-8, 0] });
  return (
    <Animated.View
      onLayout={onLayout}
      style={[
        styles.bar,
        {
          paddingTop: topInsetPadding(insets.top),
          backgroundColor: colors[color],
          opacity: progress,
          transform: [{ translateY }],
          pointerEvents: interactive ? "auto" : "none",
        },
      ]}
    >
      <Covered when={!interactive}>{children}</Covered>
      <SheetLip />
      <View style={styles.fade}>
        <HeroFade from={colors.background} to={`${colors.background}00`} height={FADE_HEIGHT} />
      </View>
    </Animated.View>
  );
}

/** The content goes under the bar softly. */
const FADE_HEIGHT = 16;

const styles = StyleSheet.create({
  fade: { position: "absolute", top: "100%", left: 0, right: 0, height: FADE_HEIGHT, pointerEvents: "none" },
  bar: { position: "absolute", top: 0, left: 0, right: 0, paddingBottom: SHEET_LIP_HEIGHT + spacing.sm },
});
