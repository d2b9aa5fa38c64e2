import Lightbulb from "lucide-react-native/icons/lightbulb";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { StyleSheet } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Markdown } from "@/ui/controls/Markdown";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { DetailSection } from "./DetailSection";
import { normalizeMnemonicMarkdown } from "./detailWord";
import { useMemoryTips } from "./useMemoryTips";

interface MemoryTipsProps {
  word: string;
  /** What somebody has written before. */
  known: string;
  isLoading: boolean;
}

export function MemoryTips({ word, known, isLoading }: MemoryTipsProps) {
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { tips, isGenerating, generate } = useMemoryTips(word, known);
  const isWaiting = isGenerating || (isLoading && !tips);

  return (
    <DetailSection
      icon={Lightbulb}
      tone="warning"
      title={t("word_detail_memory_tips")}
      beside={
        tips || isWaiting ? null : (
          <IconTouchTarget
            accessibilityLabel={t("core_click_to_generate_tips")}
            onPress={generate}
            style={styles.generate}
          >
            <RefreshCw size={19} color={colors.warningText} />
          </IconTouchTarget>
        )
      }
    >
      {isWaiting ? (
        <LiveView style={styles.waiting}>
          <Spinner />
          <Text size="sm" color="textSecondary">
            {t(isGenerating ? "word_detail_generating_memory_tips" : "core_loading")}
          </Text>
        </LiveView>
      ) : tips ? (
        <LiveView style={[styles.tips, isDark && styles.raised]}>
          <Markdown text={normalizeMnemonicMarkdown(tips)} look={styles} />
        </LiveView>
      ) : (
        <Text size="sm" color="textSecondary" style={styles.hint}>
          {t("core_click_to_generate_tips")}
        </Text>
      )}
    </DetailSection>
  );
}

const createStyles = (colors: ThemeColors) => {
  const pill = {
    alignSelf: "flex-start",
    marginTop: 0,
    paddingHorizontal: 10,
    paddingVertical: 3,
    overflow: "hidden",
    borderRadius: radius.full,
    fontSize: 13,
    lineHeight: 20,
    fontWeight: "700",
    color: colors.warningText,
    backgroundColor: `${colors.warning}2E`,
  } as const;
  return StyleSheet.create({
    generate: { marginVertical: -4, backgroundColor: colors.warningSubtle },
    waiting: { minHeight: 24, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    hint: { minHeight: 24, fontStyle: "italic" },
    tips: {
      padding: 14,
      borderRadius: radius.lg,
      backgroundColor: colors.warningSubtle,
    },
    raised: { backgroundColor: colors.surfaceRaised },
    h1: pill,
    h2: pill,
    h3: pill,
    h4: pill,
    strong: { fontWeight: "700", color: colors.warningText },
    em: { fontStyle: "italic", color: colors.gray500 },
  });
};
