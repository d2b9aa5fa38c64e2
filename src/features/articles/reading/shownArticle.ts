import type { ArticleReaderData } from "@/features/articles/api";
import { readingMinutes } from "@/features/articles/readingMinutes";
import type { ReadingRouteParams } from "@/routes";
import { type ArticleRef, parseArticleRef, toArticleIdText } from "@/services/articleRef";

/** The text on the screen: what the route brought along, until the server's answer has come. */
export interface ShownArticle {
  /** Empty for a text that the server does not keep. */
  ref: ArticleRef;
  articleId: number;
  articleKind: "self" | "curated";
  content: string;
  /** in the language that is learned */
  title: string;
  /** the headline in the learner's own language, if there is one */
  translatedTitle: string;
  /** the line below the title */
  sourceName: string;
  wordCount: number;
  /** Zero when nobody knows. */
  minutes: number;
}

export function shownArticle(params: ReadingRouteParams = {}, answer?: ArticleReaderData): ShownArticle {
  const { sourceName = "", wordCount = 0 } = params;
  const ref = toArticleIdText(params.articleId);
  const title = answer?.title || params.title || "";
  const originalTitle = (answer ? answer.original_title : params.originalTitle) || "";
  return {
    ref,
    ...parseArticleRef(ref),
    content: answer?.content || params.content || "",
    title: originalTitle || title,
    translatedTitle: originalTitle && title,
    sourceName,
    wordCount,
    minutes: readingMinutes(wordCount),
  };
}
