import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "./controls/AppButton";
import { ControlText } from "./controls/ControlText";
import { dimsWhenPressed } from "./controls/dimsWhenPressed";
import { Text } from "./controls/Text";
import { OrvoMascot } from "./drawings/OrvoMascot";

interface ErrorStateProps {
  mode?: "fullscreen" | "banner" | "inline";
  title?: string;
  /** Full screen only. */
  description?: string;
  onRetry?: () => void;
  /** Full screen only. */
  onDismiss?: () => void;
  retryLabel?: string;
  dismissLabel?: string;
}

export function ErrorState({ mode = "fullscreen", ...props }: ErrorStateProps) {
  return mode === "banner" || mode === "inline" ? (
    <ErrorLine {...props} tinted={mode === "banner"} />
  ) : (
    <ErrorPage {...props} />
  );
}

function ErrorPage({
  title,
  description,
  onRetry,
  onDismiss,
  retryLabel = "Retry",
  dismissLabel = "Go Back",
}: Omit<ErrorStateProps, "mode">) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <LiveView style={styles.page}>
      <View style={{ marginBottom: spacing.lg }}>
        <OrvoMascot size={56} mood="dazed" color={colors.textTertiary} />
      </View>
      {title ? (
        <Text
          size="lg"
          weight="semibold"
          align="center"
          accessibilityRole="header"
          style={{ marginBottom: description ? spacing.sm : spacing.lg }}
        >
          {title}
        </Text>
      ) : null}
      {description ? <Text style={styles.description}>{description}</Text> : null}
      {onRetry || onDismiss ? (
        <View style={styles.buttons}>
          {onDismiss ? (
            <AppButton
              title={dismissLabel}
              variant="secondary"
              onPress={onDismiss}
              containerStyle={styles.button}
            />
          ) : null}
          {onRetry ? <AppButton title={retryLabel} onPress={onRetry} containerStyle={styles.button} /> : null}
        </View>
      ) : null}
    </LiveView>
  );
}

function ErrorLine({
  title,
  onRetry,
  retryLabel = "Retry",
  tinted,
}: Pick<ErrorStateProps, "title" | "onRetry" | "retryLabel"> & { tinted: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <LiveView style={[styles.line, tinted && styles.banner]}>
      <Text size="sm" color="dangerText" style={{ flex: 1 }}>
        {title || "Something went wrong"}
      </Text>
      {onRetry ? (
        <AnalyticsPressable
          onPress={onRetry}
          hitSlop={8}
          accessibilityRole="button"
          style={dimsWhenPressed(styles.retry, 0.55)}
        >
          <ControlText style={styles.retryText}>{retryLabel}</ControlText>
        </AnalyticsPressable>
      ) : null}
    </LiveView>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { flex: 1, alignItems: "center", justifyContent: "center", padding: spacing.lg },
    description: {
      marginBottom: spacing.xl,
      fontSize: typography.fontSize.sm,
      lineHeight: 21,
      color: colors.textSecondary,
      textAlign: "center",
    },
    buttons: { flexDirection: "row", gap: spacing.sm },
    button: { minWidth: 120 },
    line: { flexDirection: "row", alignItems: "center", paddingVertical: spacing.sm },
    banner: {
      paddingHorizontal: spacing.md,
      borderRadius: radius.md,
      backgroundColor: colors.dangerSubtle,
    },
    retry: { marginLeft: spacing.md },
    retryText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accent,
    },
  });
