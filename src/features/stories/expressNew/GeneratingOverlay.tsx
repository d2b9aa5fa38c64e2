/*
 * Shows a writing animation, a spinner and two lines of text on a sheet in the middle of its
 * parent while a text is generated. The live region lets screen readers announce it when it
 * appears.
 */
import { StyleSheet, View } from "react-native";
import { WrittenLine } from "@/features/stories/express/WrittenLine";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";

/** Lies over the whole input while its text is written, and takes every touch. */
export function GeneratingOverlay({ visible }: { visible: boolean }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Removes the layer altogether, so touches reach the input again. It stands after the hooks
  // because they must run in the same order on every render.
  if (!visible) return null;
  return (
    <View style={styles.overlay}>
      <LiveView style={styles.sheet}>
        <WrittenLine isBusy size={124} style={styles.writing} />
        <Spinner size="large" />
        <Text weight="bold" align="center">
          {t("express_generating")}
        </Text>
        <Text size="sm" color="gray500" align="center" lineFactor={1.5} style={styles.subtitle}>
          {t("express_generating_subtitle")}
        </Text>
      </LiveView>
    </View>
  );
}

/**
 * The E6 at the end of the overlay's colour is its opacity, 230 of 255 or about 90 percent, so the
 * input still shines through. Appending it needs a background in six-digit hex form.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    overlay: {
      ...StyleSheet.absoluteFill,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: `${colors.background}E6`,
    },
    // Without a ground of its own the texts below would cross these.
    sheet: {
      width: "100%",
      maxWidth: 400,
      alignItems: "center",
      gap: spacing.sm,
      padding: spacing.lg,
      borderRadius: 32,
      backgroundColor: colors.background,
    },
    writing: { width: 256, marginBottom: spacing.md },
    subtitle: { maxWidth: 240 },
  });
