import BookOpen from "lucide-react-native/icons/book-open";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Quote from "lucide-react-native/icons/quote";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface ModePillProps {
  frontCard: "word" | "example";
  isCorpusFirst: boolean;
  onPress: () => void;
}

/** How the cards behave, and the way to change it. */
export function ModePill({ frontCard, isCorpusFirst, onPress }: ModePillProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPhone } = useDeviceClass();
  const isWord = frontCard === "word";
  const Icon = isWord ? BookOpen : Quote;
  const source = t(isCorpusFirst ? "review_example_pref_corpus" : "review_example_pref_custom");
  const text = isWord ? t("review_setup_mode_word") : `${t("review_setup_mode_example")} · ${source}`;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t("review_setup_title")}
      accessibilityValue={{ text }}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.pill)}
    >
      <Icon size={13} color={colors.accent} />
      <ControlText numberOfLines={2} style={[styles.text, isPhone && styles.narrow]}>
        {text}
      </ControlText>
      <ChevronRight size={13} color={colors.textTertiary} />
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      minHeight: 36,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingVertical: 2,
      paddingHorizontal: 11,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    text: {
      flexShrink: 1,
      fontSize: typography.fontSize.xs,
      lineHeight: 16,
      color: colors.gray600,
    },
    // In two lines, so that the wordbook's name keeps its room.
    narrow: { maxWidth: 114, fontSize: typography.fontSize.xxs, lineHeight: 14 },
  });
