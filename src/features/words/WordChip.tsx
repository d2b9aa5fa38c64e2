import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface WordChipProps {
  word: string;
  /** The learner knows it already; false for one that is only offered. */
  isOwn?: boolean;
  onRemove: () => void;
}

/** A word that a text will be written around. */
export function WordChip({ word, isOwn = true, onRemove }: WordChipProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.word, !isOwn && styles.offered]}>
      <Text size="sm" weight="medium" color="accentDark">
        {word}
      </Text>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${t("express_words_remove")}: ${word}`}
        hitSlop={hitSlopForSize(20, 36)}
        onPress={onRemove}
        style={dimsWhenPressed(styles.remove)}
      >
        <X size={14} color={colors.accentDark} />
      </AnalyticsPressable>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    word: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.xs,
      minHeight: 36,
      paddingLeft: 14,
      paddingRight: spacing.sm,
      borderWidth: 1,
      borderColor: colors.accentSubtle,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    offered: { borderStyle: "dashed", borderColor: colors.accent, backgroundColor: "transparent" },
    remove: { width: 20, height: 20, alignItems: "center", justifyContent: "center" },
  });
