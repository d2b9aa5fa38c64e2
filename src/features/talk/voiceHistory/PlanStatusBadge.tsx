/*
 * Draws small rounded labels: a general badge with a tone and an optional icon, and built on it
 * one that takes its label, tone and icon from a plan's status. The label key and the test for a
 * stopped plan come from the shared plan rules.
 */
import Check from "lucide-react-native/icons/check";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { PlanHistoryItem } from "@/features/tutors/planHistory";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { hasStopped, statusLabelKey } from "./planRules";

interface BadgeProps {
  label: string;
  tone?: "accent" | "neutral" | "faint";
  icon?: ReactNode;
}

/**
 * The tone's name doubles as the key of the text style, so a new tone needs a style of the same
 * name. Only accent changes the box too.
 */
export function Badge({ label, tone = "neutral", icon }: BadgeProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.badge, tone === "accent" && styles.accentBadge]}>
      {icon}
      <ControlText numberOfLines={1} style={[styles.label, styles[tone]]}>
        {label}
      </ControlText>
    </View>
  );
}

interface PlanStatusBadgeProps {
  /**
   * Asks for just the two fields the rules need, so list items and full details both fit.
   */
  item: Pick<PlanHistoryItem, "status" | "abandonReason">;
  t: Translator;
}

export function PlanStatusBadge({ item, t }: PlanStatusBadgeProps) {
  const { colors } = useTheme();
  const label = t(statusLabelKey(item));
  // Stopped plans leave here. After that active gets the dot and every other status the check
  // mark, so a status added later would look completed unless it is handled.
  if (hasStopped(item)) return <Badge label={label} tone="faint" />;
  return item.status === "active" ? (
    <Badge label={label} tone="accent" icon={<View style={[dot, { backgroundColor: colors.accent }]} />} />
  ) : (
    <Badge label={label} icon={<Check size={13} strokeWidth={3} color={colors.accent} />} />
  );
}

/**
 * Half of 6 as the radius makes a circle; the colour is added at render because it depends on the
 * theme.
 */
const dot = { width: 6, height: 6, borderRadius: 3 };

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    badge: {
      minHeight: 24,
      flexDirection: "row",
      alignItems: "center",
      gap: 5,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderRadius: radius.full,
      borderColor: colors.border,
      backgroundColor: colors.gray100,
    },
    accentBadge: { borderColor: colors.accentLight, backgroundColor: colors.accentSubtle },
    label: { fontSize: typography.fontSize.xs, fontWeight: typography.fontWeight.bold },
    accent: { color: colors.accent },
    neutral: { color: colors.textPrimary },
    faint: { color: colors.textSecondary },
  });
