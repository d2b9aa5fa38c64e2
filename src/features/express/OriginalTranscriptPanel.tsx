/*
 * Shows a transcript in a panel that starts closed and opens with a tap on its header. The header
 * stays in place in both states, with the text added below it. The open state lives in the
 * component, so it is lost when the panel is unmounted.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import Mic from "lucide-react-native/icons/mic";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/** What the learner said in their own language. */
export function OriginalTranscriptPanel({ transcript }: { transcript: string }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Not tied to `transcript`: if another text arrives while the panel is open, it stays open and
  // shows that one.
  const [expanded, setExpanded] = useState(false);
  // A transcript of blanks gives no panel, not even a header. The test comes after the hooks,
  // because React needs the same ones on each render, and it trims only for itself: the text is
  // shown as it came.
  if (!transcript.trim()) return null;
  // The arrow shows what a tap will do: up to close, down to open.
  const Chevron = expanded ? ChevronUp : ChevronDown;
  return (
    <View style={styles.panel}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded }}
        onPress={() => setExpanded(!expanded)}
        style={dimsWhenPressed(styles.header)}
      >
        <View style={styles.tile}>
          <Mic size={18} color={colors.gray500} />
        </View>
        <Text weight="semibold" style={styles.title}>
          {t("express_voice_native_original_transcript")}
        </Text>
        <Chevron size={18} color={colors.textSecondary} />
      </AnalyticsPressable>
      {expanded ? (
        <View style={styles.text}>
          <Text color="textSecondary" lineFactor={1.55}>
            {transcript}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The title takes the free width and so pushes the arrow to the edge. The line above the text
 * belongs to `text`, so it is there only while the panel is open.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    panel: {
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    header: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: 14,
    },
    tile: {
      width: 32,
      height: 32,
      borderRadius: radius.sm,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.gray100,
    },
    title: { flex: 1 },
    text: { padding: 14, borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  });
