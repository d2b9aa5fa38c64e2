import { StyleSheet, View } from "react-native";
import { storedFlag, useStoredChoice } from "@/data/storedChoice";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { Text } from "@/ui/controls/Text";

const DISMISSED = storedFlag("selvano_reading_word_tap_hint_dismissed");

/** Tells what can be done with the text, until the reader closes it for good. */
export function WordTapHint() {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [isDismissed, setIsDismissed] = useStoredChoice(DISMISSED);

  if (isDismissed !== false) return null;
  return (
    <View style={styles.box}>
      <View style={styles.lines}>
        <HintLine sign="💡" text={t("reading_word_tap_hint")} />
        <HintLine sign="👆" text={t("reading_word_longpress_hint")} />
      </View>
      <CloseButton size={18} iconSize={18} onPress={() => setIsDismissed(true)} />
    </View>
  );
}

function HintLine({ sign, text }: { sign: string; text: string }) {
  return (
    <View style={{ flexDirection: "row", gap: spacing.sm }}>
      <Text size="sm" lineFactor={1.4} aria-hidden>
        {sign}
      </Text>
      <Text size="sm" color="textSecondary" lineFactor={1.4} style={{ flexShrink: 1 }}>
        {text}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: {
      flexDirection: "row",
      gap: spacing.sm,
      marginBottom: spacing.lg,
      padding: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.accentFaint,
    },
    lines: { flex: 1, gap: 6 },
  });
