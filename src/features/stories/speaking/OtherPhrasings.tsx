/*
 * Lists other ways to say an expression as chips that wrap, followed by a count of those left out.
 * The list row caps it at three, while the answer card shows them all.
 */
import { StyleSheet, View } from "react-native";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

interface OtherPhrasingsProps {
  alts: string[];
  /** The rest are only counted. */
  most?: number;
}

export function OtherPhrasings({ alts, most }: OtherPhrasingsProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Stands after the hooks, since React needs them to run in the same order on every render.
  // Without phrasings the heading goes too.
  if (alts.length === 0) return null;
  // When most is not given, slice runs to the end of the array, and the rest is 0.
  const shown = alts.slice(0, most);
  // Five phrasings with most 3 give "+2". The Set below drops repeats among those shown, because
  // each phrase is also its React key.
  const rest = alts.length - shown.length;
  return (
    <View style={styles.phrasings}>
      <Text size="xs" weight="semibold" color="textSecondary">
        {t("speaking_other_phrasings")}
      </Text>
      <View style={styles.chips}>
        {[...new Set(shown)].map((phrase) => (
          <View key={phrase} style={styles.chip}>
            <Text {...inLearningLanguage(phrase)} size="xs">
              {phrase}
            </Text>
          </View>
        ))}
        {rest > 0 ? <Text size="xs" color="textTertiary">{`+${rest}`}</Text> : null}
      </View>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    phrasings: { gap: 6, marginTop: 2 },
    chips: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 6 },
    chip: {
      paddingVertical: 4,
      paddingHorizontal: 9,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
  });
