import ChevronRight from "lucide-react-native/icons/chevron-right";
import type { ComponentType } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppButton } from "./controls/AppButton";
import { ControlText } from "./controls/ControlText";
import { dimsWhenPressed } from "./controls/dimsWhenPressed";
import { Text } from "./controls/Text";
import { OrvoMascot } from "./drawings/OrvoMascot";

interface EmptyStateProps {
  /** Drawn in place of the mascot. */
  icon?: ComponentType<{ size: number; color: string }>;
  mood?: "warm" | "dazed" | "sleepy";
  title: string;
  description?: string;
  hint?: string;
  /** The action shows when it has both a label and a handler. */
  actionLabel?: string;
  onAction?: () => void;
  actionVariant?: "button" | "link";
}

export function EmptyState({
  icon: Icon,
  mood = "warm",
  title,
  description,
  hint,
  actionLabel,
  onAction,
  actionVariant = "button",
}: EmptyStateProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const mascotColor =
    mood === "warm" ? colors.accent : mood === "dazed" ? colors.textTertiary : colors.textSecondary;

  return (
    <View style={styles.container}>
      <View style={styles.picture}>
        {Icon ? (
          <Icon size={36} color={colors.textTertiary} />
        ) : (
          <OrvoMascot size={56} mood={mood} color={mascotColor} />
        )}
      </View>
      <Text
        size="lg"
        weight="semibold"
        align="center"
        accessibilityRole="header"
        style={{ marginBottom: description || hint ? spacing.sm : spacing.lg }}
      >
        {title}
      </Text>
      {description ? (
        <Text style={[styles.paragraph, { marginBottom: hint ? spacing.xs : spacing.lg }]}>
          {description}
        </Text>
      ) : null}
      {hint ? <Text style={[styles.paragraph, { marginBottom: spacing.lg }]}>{hint}</Text> : null}
      {actionLabel && onAction ? (
        actionVariant === "link" ? (
          <AnalyticsPressable
            onPress={onAction}
            hitSlop={10}
            accessibilityRole="button"
            accessibilityLabel={actionLabel}
            style={dimsWhenPressed(styles.link, 0.55)}
          >
            <ControlText style={styles.linkText}>{actionLabel}</ControlText>
            <ChevronRight size={18} color={colors.accent} />
          </AnalyticsPressable>
        ) : (
          <AppButton title={actionLabel} onPress={onAction} containerStyle={{ minWidth: 160 }} />
        )
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    container: { flex: 1, alignItems: "center", justifyContent: "center", padding: spacing.xl },
    picture: { marginBottom: spacing.lg },
    paragraph: {
      maxWidth: 280,
      fontSize: typography.fontSize.sm,
      lineHeight: 21,
      color: colors.textSecondary,
      textAlign: "center",
    },
    link: { flexDirection: "row", alignItems: "center", gap: 1, paddingVertical: spacing.xs },
    linkText: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accent,
    },
  });
