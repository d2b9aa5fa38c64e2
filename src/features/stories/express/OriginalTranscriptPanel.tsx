/*
 * Shows a transcript in a bordered panel that the reader can unfold. FoldHeader reports the press,
 * the panel flips its own state, and the text is rendered just while it is unfolded.
 */
import Mic from "lucide-react-native/icons/mic";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { FoldHeader } from "./FoldHeader";

/** What the learner said in their own language. */
export function OriginalTranscriptPanel({ transcript }: { transcript: string }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Starts folded, and is forgotten when the panel is unmounted.
  const [expanded, setExpanded] = useState(false);
  // A transcript of nothing but spaces or line breaks gives no panel at all. Trimming serves this
  // test alone: the text is shown as it came.
  if (!transcript.trim()) return null;
  return (
    <View style={styles.panel}>
      <FoldHeader
        icon={Mic}
        iconColor="gray500"
        tile="gray100"
        title={t("express_voice_native_original_transcript")}
        expanded={expanded}
        onPress={() => setExpanded(!expanded)}
        style={styles.header}
      />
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
 * The header's 56 replaces FoldHeader's 52. Header and text share an inset of 14, so the text
 * begins right below the icon's tile.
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
    header: { minHeight: 56, paddingHorizontal: 14 },
    text: { padding: 14, borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  });
