import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface LogRowProps {
  badge: string;
  badgeColors: { fill: string; ink: string };
  /** epoch ms */
  at: number;
  title?: string;
  /** Of the title, while the row is closed. */
  numberOfLines?: number;
  isOpen: boolean;
  onPress: () => void;
  /** What the open row shows. */
  detail?: string;
}

/** One entry of a log, for those who look for a fault. */
export function LogRow({
  badge,
  badgeColors: { fill, ink },
  at,
  title,
  numberOfLines,
  isOpen,
  onPress,
  detail,
}: LogRowProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={onPress}
      style={dimsWhenPressed(styles.card)}
    >
      <View style={styles.head}>
        <View style={[styles.badge, { backgroundColor: fill }]}>
          <ControlText numberOfLines={1} style={[styles.badgeText, { color: ink }]}>
            {badge}
          </ControlText>
        </View>
        <Text size="xs" color="textSecondary" style={styles.time}>
          {new Date(at).toLocaleTimeString("en-GB")}
        </Text>
      </View>
      {title ? (
        <Text size="sm" weight="semibold" numberOfLines={isOpen ? undefined : numberOfLines}>
          {title}
        </Text>
      ) : null}
      {isOpen && detail ? <CodeText>{detail}</CodeText> : null}
    </AnalyticsPressable>
  );
}

export function CodeText({ children }: { children: string }) {
  const styles = useThemedStyles(createStyles);
  return (
    <Text selectable style={styles.code}>
      {children}
    </Text>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      padding: 12,
      gap: 6,
      borderRadius: radius.md,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: spacing.sm },
    badge: { flexShrink: 1, paddingHorizontal: 7, paddingVertical: 2, borderRadius: radius.xs },
    badgeText: {
      flexShrink: 1,
      fontSize: typography.fontSize.xxs,
      fontWeight: typography.fontWeight.bold,
    },
    time: { fontVariant: ["tabular-nums"] },
    code: {
      fontFamily: typography.fontFamily.code,
      fontSize: 11,
      lineHeight: 16,
      color: colors.textSecondary,
    },
  });
