import type { ComponentType, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

interface DetailSectionProps {
  icon: ComponentType<{ size: number; color: string }>;
  title: string;
  /** At the heading's right. */
  beside?: ReactNode;
  tone?: "accent" | "warning";
  children: ReactNode;
}

/** A card of the page with its heading. */
export function DetailSection({ icon: Icon, title, beside, tone = "accent", children }: DetailSectionProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [ink, tint] =
    tone === "warning"
      ? [colors.warningText, colors.warningSubtle]
      : [colors.accentDark, colors.accentSubtle];
  return (
    <View style={styles.card}>
      <View style={styles.heading}>
        <View style={[styles.badge, { backgroundColor: tint }]}>
          <Icon size={18} color={ink} />
        </View>
        <Text weight="bold" numberOfLines={1} accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        {beside}
      </View>
      {children}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 12,
      padding: spacing.md,
      borderRadius: 20,
      borderCurve: "continuous",
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    heading: { minHeight: 36, flexDirection: "row", alignItems: "center", gap: 12 },
    badge: { width: 34, height: 34, alignItems: "center", justifyContent: "center", borderRadius: 11 },
    title: { flex: 1, fontSize: 18 },
  });
