import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";

interface ReviewMessageProps {
  mood: "dazed" | "warm";
  pill: ReactNode;
  title: string;
  description: string;
  onBack: () => void;
  onRetry?: () => void;
}

/** Why there is no card. */
export function ReviewMessage({ mood, pill, title, description, onBack, onRetry }: ReviewMessageProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Both are as high as the one with more lines.
  const shape = { style: styles.button, containerStyle: styles.body };
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View style={styles.badge}>
        <OrvoMascot size={48} mood={mood} color={mood === "warm" ? colors.accent : colors.textTertiary} />
      </View>
      {pill}
      <Text
        size="xl"
        weight="bold"
        align="center"
        accessibilityRole="header"
        accessibilityLiveRegion="polite"
      >
        {title}
      </Text>
      <Text
        color="textSecondary"
        align="center"
        lineFactor={1.5}
        accessibilityLiveRegion="polite"
        style={styles.description}
      >
        {description}
      </Text>
      <View style={styles.buttons}>
        <AppButton
          title={t("core_back_to_review")}
          variant={onRetry ? "secondary" : "primary"}
          onPress={onBack}
          {...shape}
        />
        {onRetry ? <AppButton title={t("core_retry")} onPress={onRetry} {...shape} /> : null}
      </View>
    </ScrollView>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    // On a phone that is turned it scrolls.
    page: {
      flexGrow: 1,
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.md,
      padding: spacing.lg,
    },
    badge: {
      width: 96,
      height: 96,
      borderRadius: 48,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.surface,
    },
    description: { maxWidth: 320 },
    buttons: {
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetConfirm,
      flexDirection: "row",
      gap: 12,
      marginTop: spacing.sm,
    },
    button: { flex: 1 },
    body: { flexGrow: 1 },
  });
