import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface GridTileProps {
  icon: LucideIcon;
  iconBg: string;
  iconColor: string;
  title: string;
  /** A short text at the icon's corner. */
  badge?: string;
  /** Marks something new, where there is no badge. */
  dot?: boolean;
  accessibilityLabel?: string;
  onPress: () => void;
}

/** A shortcut in a grid: as high as it is wide, or higher for a long title. */
export function GridTile({
  icon: Glyph,
  iconBg,
  iconColor,
  title,
  badge,
  dot = false,
  accessibilityLabel = title,
  onPress,
}: GridTileProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      style={dimsWhenPressed(styles.tile)}
    >
      <View style={styles.square} />
      <View style={styles.content}>
        <View style={[styles.icon, { backgroundColor: iconBg }]}>
          <Glyph size={24} color={iconColor} />
          {badge ? <ControlText style={styles.badge}>{badge}</ControlText> : null}
          {dot && !badge ? <View style={styles.dot} /> : null}
        </View>
        <ControlText style={styles.title}>{title}</ControlText>
      </View>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    tile: {
      flex: 1,
      flexDirection: "row",
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    // As high as the tile is wide: a share of padding is measured by the width.
    square: { width: 0, paddingTop: "100%" },
    content: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      gap: 6,
      paddingTop: spacing.md,
      paddingBottom: 4,
      paddingHorizontal: spacing.sm,
    },
    icon: {
      width: 48,
      height: 48,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 14,
      borderCurve: "continuous",
    },
    badge: {
      position: "absolute",
      top: -6,
      right: -8,
      minWidth: 22,
      overflow: "hidden",
      paddingVertical: 2,
      paddingHorizontal: 6,
      borderRadius: radius.full,
      backgroundColor: colors.warningText,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.bold,
      color: colors.warningSubtle,
      textAlign: "center",
    },
    dot: {
      position: "absolute",
      top: -4,
      right: -4,
      width: 12,
      height: 12,
      borderWidth: 2,
      borderRadius: 6,
      borderColor: colors.surface,
      backgroundColor: colors.accent,
    },
    title: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
      textAlign: "center",
      // Room for two lines: the icons of a row stand level whatever their titles.
      minHeight: 40,
    },
  });
