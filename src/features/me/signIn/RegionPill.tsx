/*
 * Draws a small pill that names the region in use and reports a press. It neither stores nor
 * changes the region; the owner passes in the current one and decides what a press does.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Region } from "@/services/region";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";

interface RegionPillProps {
  region: Region;
  /**
   * Tells a chosen region from the system's own: "cn" reads "CN" when overridden and "SYS·CN" when
   * not.
   */
  isOverridden: boolean;
  onPress: () => void;
  /**
   * Comes after the pill's own style, so the owner can place it and also replace its looks.
   */
  style: StyleProp<ViewStyle>;
}

/** For developers: shows the region, and goes on to the next. */
export function RegionPill({ region, isOverridden, onPress, style }: RegionPillProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel="Toggle region override"
      hitSlop={hitSlopForSize(24)}
      onPress={onPress}
      style={[styles.pill, style]}
    >
      <ControlText style={styles.text}>
        {isOverridden ? region.toUpperCase() : `SYS·${region.toUpperCase()}`}
      </ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The height of 24 is also the size given to `hitSlopForSize`; change both together.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      minHeight: 24,
      justifyContent: "center",
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    text: { fontSize: 10, color: colors.textTertiary },
  });
