import Sparkles from "lucide-react-native/icons/sparkles";
import { type GestureResponderEvent, StyleSheet, type TextStyle, View } from "react-native";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { WordToken } from "@/features/words/WordToken";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { ShownArticle } from "./shownArticle";
import { tokenizeArticleContent } from "./tokens";

interface ArticleHeadingProps {
  article: ShownArticle;
  /** the token of the title whose card is open, or another number */
  openToken: number;
  onWord: (word: string, tokenIndex: number, touch: GestureResponderEvent) => void;
}

/** The headline, in the learner's own language too where there is one, and what else is known of the article. */
export function ArticleHeading({ article, ...touch }: ArticleHeadingProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { title, translatedTitle, sourceName, wordCount, minutes } = article;
  const facts = [
    sourceName,
    wordCount > 0 && t("reading_words_count", { count: wordCount }),
    minutes > 0 && t("reading_minutes_est", { minutes }),
  ].filter(Boolean);

  return (
    <View style={styles.heading}>
      <View style={styles.label}>
        <Sparkles size={14} color={colors.accent} />
        <Text size="xs" weight="bold" color="accentDark" style={styles.labelText}>
          {t("core_article_label")}
        </Text>
      </View>
      {translatedTitle ? (
        <Text accessibilityRole="header" style={styles.title}>
          {translatedTitle}
        </Text>
      ) : null}
      {title ? <TitleWords title={title} isSecond={!!translatedTitle} {...touch} /> : null}
      {facts.length > 0 ? (
        <Text size="sm" color="textSecondary">
          {facts.join("  ·  ")}
        </Text>
      ) : null}
    </View>
  );
}

interface TitleWordsProps extends Omit<ArticleHeadingProps, "article"> {
  title: string;
  /** It stands below the translated headline. */
  isSecond: boolean;
}

function TitleWords({ title, isSecond, openToken, onWord }: TitleWordsProps) {
  const { colors } = useTheme();
  const style: TextStyle = isSecond ? { ...styles.originalTitle, color: colors.textSecondary } : styles.title;
  return (
    <Text {...inLearningLanguage(title)} accessibilityRole={isSecond ? undefined : "header"} style={style}>
      {[...tokenizeArticleContent(title).entries()].map(([place, { token, isWord }]) => {
        if (!isWord) return token;
        return (
          <WordToken
            key={place}
            token={token}
            isWord
            isOpen={place === openToken}
            onPress={(event) => onWord(token.toLowerCase(), place, event)}
            style={style}
          />
        );
      })}
    </Text>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 10, marginBottom: spacing.lg },
  label: { flexDirection: "row", alignItems: "center", gap: 6 },
  labelText: { letterSpacing: 1 },
  title: {
    fontSize: typography.fontSize.xxl,
    lineHeight: 38,
    fontWeight: typography.fontWeight.bold,
  },
  originalTitle: { fontSize: 18, lineHeight: 28, fontWeight: typography.fontWeight.medium },
});
