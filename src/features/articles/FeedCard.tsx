import { useNavigation } from "@react-navigation/native";
import { type ArticleRef, curatedRef } from "./articleRef";
import type { FeedArticle } from "./feedsApi";
import { RecommendArticleCard } from "./RecommendArticleCard";

/** The learner's favourites, as every card of the feeds needs them. */
export interface Favorites {
  collectedIds?: ArticleRef[];
  /** Adds the article or takes it away. Without it the cards have no star. */
  onToggleCollect?: (ref: ArticleRef) => void;
}

interface FeedCardProps extends Favorites {
  id: number;
  article: FeedArticle;
  read?: boolean;
  archived?: boolean;
}

/** An article of the feeds, whichever of them it stands in. */
export function FeedCard({ id, article, collectedIds, onToggleCollect, ...state }: FeedCardProps) {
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
      collected={collectedIds?.includes(ref)}
      onToggleCollect={onToggleCollect && (() => onToggleCollect(ref))}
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
