/*
 * Draws one feed article as a card and opens it in the Reading screen. The numeric id is first
 * turned into a curated ref, and that one value answers whether the article is a favorite, toggles
 * it, and goes along as `articleId`.
 */
import { useNavigation } from "@react-navigation/native";
import type { Favorites } from "@/features/articles/queries";
import { curatedRef } from "@/services/articleRef";
import type { FeedArticle } from "./feedsApi";
import { RecommendArticleCard } from "./RecommendArticleCard";

interface FeedCardProps extends Favorites {
  id: number;
  article: FeedArticle;
  read?: boolean;
  /**
   * `read` and `archived` stay in `state` and are spread last, so the card receives them
   * untouched; left out, they fall back to its own defaults of false.
   */
  archived?: boolean;
}

/** An article of the feeds, whichever of them it stands in. */
export function FeedCard({ id, article, isFavorite, toggleFavorite, ...state }: FeedCardProps) {
  const { navigate } = useNavigation();
  const ref = curatedRef(id);
  const { title, originalTitle, body, difficultyCode, wordCount, sourceName } = article;
  return (
    <RecommendArticleCard
      title={title}
      originalTitle={originalTitle}
      topicTags={article.topicTags}
      difficultyCode={difficultyCode}
      wordCount={wordCount}
      learningWordHits={article.learningWordHits}
      coverKind={article.coverKind}
      coverEmoji={article.coverEmoji}
      coverImageUrl={article.coverImageUrl}
      coverPalette={article.coverPalette}
      collected={isFavorite(ref)}
      onToggleCollect={() => toggleFavorite(ref)}
      onPress={() =>
        navigate("Reading", {
          articleId: ref,
          title,
          originalTitle,
          content: body,
          difficultyCode,
          wordCount,
          sourceName,
        })
      }
      {...state}
    />
  );
}
