/*
 * Renders the article of the day as a section: a pressable heading above either a spinner row,
 * while the article is pending, or a card with cover, title, facts and an optional reason. The
 * parent hands over one props object; usePickCard turns it into the heading, label, analytics
 * target and press handler, and the same object is spread into PickTexts for the title and facts.
 * Heading, card and inner row share that one onPress, and without it all three are disabled.
 */
import CircleCheck from "lucide-react-native/icons/circle-check";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { ArticleCover } from "@/features/articles/ArticleCover";
import { ArticleTitle } from "@/features/articles/ArticleTitle";
import { CefrChip } from "@/features/articles/CefrChip";
import { readingMinutes } from "@/features/articles/readingMinutes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { type TodayPickCardProps, usePickCard } from "./usePickCard";

/**
 * Kept outside the component so that ArticleTitle gets the same style object on each render.
 */
const TITLE = { lineHeight: 22 };

/** The article of the day with its cover, and what speaks for it. */
export function TodayPickFullCard(article: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { heading, label, analyticsTarget, onPress } = usePickCard(article);
  // These defaults replace undefined only. An empty title stays empty, and the inner row is then
  // labelled with the heading instead; an empty personaInitial would leave the circle blank.
  const { pending, read, title = "", reason, personaInitial = "✨" } = article;

  // The pending flag is looked at first: while it is set, cover, facts and reason stay hidden even
  // if the props already hold them. The reason sits inside the card but outside the inner row, so
  // a press on it is left to the card's own onPress. An empty reason draws no box.
  return (
    <View style={styles.section}>
      <AnalyticsPressable accessibilityRole="button" disabled={!onPress} onPress={onPress}>
        <Text size="lg" weight="extrabold">
          {heading}
        </Text>
      </AnalyticsPressable>
      {pending ? (
        <View style={[styles.card, styles.pending]}>
          <Spinner size="small" />
          <Text size="sm" weight="semibold" style={styles.pendingText}>
            {t("today_pick_generating")}
          </Text>
        </View>
      ) : (
        <PressableScale
          accessibilityRole="button"
          accessibilityLabel={label}
          analyticsTarget={analyticsTarget}
          scaleTo={0.985}
          disabled={!onPress}
          onPress={onPress}
          style={read && styles.read}
          containerStyle={styles.card}
        >
          <AnalyticsPressable
            accessibilityLabel={title || heading}
            disabled={!onPress}
            onPress={onPress}
            style={styles.main}
          >
            <ArticleCover
              size={64}
              kind={article.coverKind}
              imageUrl={article.coverImageUrl}
              emoji={article.coverEmoji}
              palette={article.coverPalette}
            />
            <PickTexts {...article} />
          </AnalyticsPressable>
          {reason ? (
            <View style={styles.reason}>
              <View style={styles.initial}>
                <Text size="xxs" weight="bold" color="onAccent">
                  {personaInitial}
                </Text>
              </View>
              <Text size="sm" color="textSecondary" lineFactor={1.4} style={styles.reasonText}>
                {reason}
              </Text>
            </View>
          ) : null}
        </PressableScale>
      )}
    </View>
  );
}

/**
 * Takes the props of the whole card, so the parent can spread them unsorted, and reads just the
 * texts, the counts and the read flag. Missing counts become 0.
 */
function PickTexts({
  title = "",
  originalTitle,
  difficultyCode,
  wordCount = 0,
  learningWordHits = 0,
  read,
}: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const minutes = readingMinutes(wordCount);
  // Each fact is left out on its own when it has nothing to say. The comparisons with 0 matter: a
  // bare count before && would hand the number 0 to the View, and React Native fails on text
  // outside a Text.
  return (
    <View style={styles.texts}>
      <ArticleTitle title={title} originalTitle={originalTitle} style={TITLE} />
      <View style={styles.facts}>
        <CefrChip code={difficultyCode} />
        {minutes > 0 ? (
          <Text size="xs" color="textSecondary" style={styles.fact}>
            {t("recommend_card_minutes", { minutes })}
          </Text>
        ) : null}
        {learningWordHits > 0 ? (
          <Text size="xs" weight="medium" color="accentDark" numberOfLines={1} style={styles.lastFact}>
            {t("recommend_card_word_hits", { n: learningWordHits })}
          </Text>
        ) : null}
        {read ? (
          <>
            <CircleCheck size={12} color={colors.accent} />
            <Text size="xs" weight="medium" color="accent">
              {t("core_recommend_read")}
            </Text>
          </>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Built from the colours so that it follows the theme. In the row of facts the minutes keep their
 * width while the word hits may shrink to a cut line; overflow then clips what still does not fit.
 * The texts take the width left beside the cover, so a long title wraps inside the card. The
 * initial is a circle because its radius of 10 is half its side of 20.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: 10 },
    card: { gap: 12, padding: 14, borderRadius: 20, backgroundColor: colors.surface },
    pending: { minHeight: 92, flexDirection: "row", alignItems: "center", justifyContent: "center" },
    pendingText: { flexShrink: 1 },
    read: { opacity: 0.75 },
    main: { flexDirection: "row", alignItems: "center", gap: 12 },
    texts: { flex: 1, gap: 3 },
    facts: { flexDirection: "row", alignItems: "center", gap: 6, marginTop: 2, overflow: "hidden" },
    fact: { flexShrink: 0 },
    lastFact: { flexShrink: 1 },
    reason: {
      flexDirection: "row",
      gap: 8,
      padding: 10,
      borderRadius: 14,
      backgroundColor: colors.accentFaint,
    },
    initial: {
      width: 20,
      height: 20,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 10,
      backgroundColor: colors.accent,
    },
    reasonText: { flex: 1 },
  });
