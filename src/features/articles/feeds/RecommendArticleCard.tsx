/*
 * Draws an article card: cover, title, a row of short facts and, if wanted, a favorite star.
 * `useFacts` turns the article's raw fields into texts once, and these serve both the visible row
 * and the accessibility hint. The star lies beside the pressable area rather than inside it, so
 * pressing it does not open the article. An archived article is dimmed, cannot be pressed, and
 * loses its star and its read mark.
 */
import CircleCheck from "lucide-react-native/icons/circle-check";
import { useId } from "react";
import { StyleSheet, View } from "react-native";
import { ArticleCover } from "@/features/articles/ArticleCover";
import { ArticleTitle } from "@/features/articles/ArticleTitle";
import { ARTICLE_CARD } from "@/features/articles/articleLook";
import { CefrChip } from "@/features/articles/CefrChip";
import { FavoriteStar } from "@/features/articles/FavoriteStar";
import { useLocalizedTopicsQuery } from "@/features/articles/queries";
import { readingMinutes } from "@/features/articles/readingMinutes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import type { FeedArticle } from "./feedsApi";

/**
 * The article fields that the card draws. Widening this list widens the props; apart from the two
 * titles, the fields travel on together as `article`.
 */
type Shown =
  | "title"
  | "originalTitle"
  | "topicTags"
  | "difficultyCode"
  | "wordCount"
  | "learningWordHits"
  | "coverKind"
  | "coverEmoji"
  | "coverImageUrl"
  | "coverPalette";

interface RecommendArticleCardProps extends Pick<FeedArticle, Shown> {
  read?: boolean;
  /** It was taken down: it stays in the list but cannot be opened. */
  archived?: boolean;
  collected?: boolean;
  /** Without it there is no star. */
  onToggleCollect?: () => void;
  onPress: () => void;
}

/**
 * Kept outside the component, so each render passes the same object.
 */
const TITLE = { fontSize: typography.fontSize.md, lineHeight: 21 };

export function RecommendArticleCard({
  title,
  originalTitle,
  read = false,
  archived = false,
  collected = false,
  onToggleCollect,
  onPress,
  ...article
}: RecommendArticleCardProps) {
  const styles = useThemedStyles(createStyles);
  // An archived article gets no star even when a handler is given. The same flag reserves room on
  // the right, so padding and star come and go together.
  const hasStar = onToggleCollect !== undefined && !archived;
  // An archived card does not say that it was read: the note on its being taken down stands there
  // instead.
  const facts = useFacts(article, read && !archived);
  // Ties the pressable to its row of facts through `aria-describedby`. It has to be unique for
  // each card, as a list holds many.
  const factsId = useId();

  return (
    <View style={archived ? styles.archived : read && styles.read}>
      <PressableScale
        accessibilityRole="button"
        accessibilityLabel={title}
        accessibilityHint={Object.values(facts).filter(Boolean).join(", ")}
        // Browsers know no hint.
        aria-describedby={factsId}
        disabled={archived}
        onPress={onPress}
        containerStyle={[styles.card, hasStar && styles.besideStar]}
      >
        <ArticleCover
          kind={article.coverKind}
          imageUrl={article.coverImageUrl}
          emoji={article.coverEmoji}
          palette={article.coverPalette}
        />
        <View style={styles.texts}>
          <ArticleTitle title={title} originalTitle={originalTitle} style={TITLE} />
          <FactsRow id={factsId} facts={facts} />
          {archived ? <ArchivedNote /> : null}
        </View>
      </PressableScale>
      {hasStar ? (
        <View style={styles.starPlace}>
          <FavoriteStar collected={collected} onPress={onToggleCollect} style={styles.star} />
        </View>
      ) : null}
    </View>
  );
}

/** What the card tells beside the title, as texts; what it has not to tell is empty. */
function useFacts(
  { difficultyCode, wordCount = 0, topicTags, learningWordHits = 0 }: Partial<Pick<FeedArticle, Shown>>,
  read: boolean,
) {
  // The returned keys are in reading order, because the card joins the non-empty values into its
  // hint: "B1", "~2 min" and "The sea" become "B1, ~2 min, The sea".
  const { t } = useMobileCoreI18n();
  const { data: topics, isPending } = useLocalizedTopicsQuery();

  // A missing word count defaults to 0; a result that is not above zero leaves the minutes out.
  const minutes = readingMinutes(wordCount);
  // Takes the first tag that is not empty: ["", "sea"] gives "sea". Anything but an array gives no
  // topic.
  const topic = Array.isArray(topicTags) ? topicTags.find(Boolean) : undefined;
  // Its slug would turn into its name a moment later.
  const topicLabel = isPending ? undefined : topics?.find(({ slug }) => slug === topic)?.label || topic;
  return {
    level: difficultyCode,
    minutes: minutes > 0 ? t("recommend_card_minutes", { minutes }) : "",
    topic: topicLabel,
    wordHits: learningWordHits > 0 ? t("recommend_card_word_hits", { n: learningWordHits }) : "",
    read: read ? t("core_recommend_read") : "",
  };
}

/**
 * Lays the facts out on one line, leaving out the empty ones. The topic may shrink only when no
 * word hits follow it; otherwise they are the ones to give way. With "~2 min", "· The sea" and
 * word hits in a narrow card, the word hits are shortened first.
 */
function FactsRow({ id, facts }: { id: string; facts: ReturnType<typeof useFacts> }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View id={id} style={styles.facts}>
      <CefrChip code={facts.level} />
      {facts.minutes ? (
        <Text size="xs" color="textSecondary" numberOfLines={1} style={styles.fact}>
          {facts.minutes}
        </Text>
      ) : null}
      {facts.topic ? (
        <Text
          size="xs"
          color="textSecondary"
          numberOfLines={1}
          style={facts.wordHits ? styles.fact : styles.lastFact}
        >
          {`· ${facts.topic}`}
        </Text>
      ) : null}
      {facts.wordHits ? (
        <Text size="xs" weight="medium" color="accentDark" numberOfLines={1} style={styles.lastFact}>
          {facts.wordHits}
        </Text>
      ) : null}
      {facts.read ? (
        <View style={styles.readMark}>
          <CircleCheck size={12} color={colors.accent} />
          <Text size="xs" weight="medium" color="accent">
            {facts.read}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

function ArchivedNote() {
  const { t } = useMobileCoreI18n();
  return (
    <Text size="xs" color="warningText">
      {t("core_recommend_archived")}
    </Text>
  );
}

/**
 * `starPlace` spans the full height of the card to centre the star, and `box-none` lets touches
 * beside the star through to the card beneath. The 48 of padding in `besideStar` keeps the texts
 * clear of it. `texts` has to flex, or long titles would not be held to the width left by the
 * cover.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    read: { opacity: 0.7 },
    archived: { opacity: 0.5 },
    card: { ...ARTICLE_CARD, alignItems: "center", backgroundColor: colors.surface },
    besideStar: { paddingRight: 48 },
    starPlace: {
      position: "absolute",
      top: 0,
      right: 2,
      bottom: 0,
      justifyContent: "center",
      pointerEvents: "box-none",
    },
    star: { width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, alignItems: "center", justifyContent: "center" },
    texts: { flex: 1, gap: 3 },
    facts: { flexDirection: "row", alignItems: "center", gap: 6, marginTop: 2, overflow: "hidden" },
    fact: { flexShrink: 0 },
    // What does not fit is cut off here.
    lastFact: { flexShrink: 1 },
    readMark: { flexShrink: 0, flexDirection: "row", alignItems: "center", gap: 3 },
  });
