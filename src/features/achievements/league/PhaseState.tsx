import type { LucideIcon } from "lucide-react-native";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";

interface PhaseStateProps {
  icon: LucideIcon;
  tone: "info" | "warning" | "accent";
  orvo: "boat" | "tea" | "medal" | "pompoms";
  title: string;
  description?: string;
  /** Below the texts: a countdown, a button. */
  children?: ReactNode;
}

const TONES: Record<PhaseStateProps["tone"], { fill: keyof ThemeColors; ink: keyof ThemeColors }> = {
  info: { fill: "infoSubtle", ink: "infoText" },
  warning: { fill: "warningSubtle", ink: "warningText" },
  accent: { fill: "accentSubtle", ink: "accentDark" },
};

/** Stands where the ranking will be. */
export function PhaseState({ icon: Icon, tone, orvo, title, description, children }: PhaseStateProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { fill, ink } = TONES[tone];
  return (
    <View style={styles.card}>
      <View>
        <OrvoPicture name={orvo} size={128} />
        <View style={[styles.icon, { backgroundColor: colors[fill] }]}>
          <Icon size={20} color={colors[ink]} />
        </View>
      </View>
      <Text size="lg" weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      {description ? (
        <Text size="sm" color="gray500" align="center" lineFactor={1.5} style={styles.description}>
          {description}
        </Text>
      ) : null}
      {children}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.lg,
      paddingVertical: spacing.xl,
      borderRadius: 20,
      backgroundColor: colors.surface,
    },
    icon: {
      position: "absolute",
      right: -6,
      bottom: 0,
      width: 40,
      height: 40,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 3,
      borderRadius: radius.full,
      borderColor: colors.surface,
    },
    description: { maxWidth: 320 },
  });
