import { isRefusal } from "@/data/sendOnce";
import { type ArticleSummary, generateArticle } from "@/features/articles/api";
import { parseTitleAndContent } from "@/features/articles/articleText";
import type { ArticleGenerateParams } from "@/routes";

interface WrittenArticle {
  title: string;
  content: string;
}

type Store = (article: WrittenArticle) => Promise<Pick<ArticleSummary, "id">>;

/**
 * Has an article written and stored. What has been written is kept: when storing it fails, the next attempt only
 * stores it, unless the server will not have it.
 */
export function createArticleWriter(params: ArticleGenerateParams, store: Store) {
  let written: WrittenArticle | undefined;
  return async () => {
    written ??= await write(params);
    const article = written;
    try {
      const { id } = await store(article);
      return { articleId: id, ...article };
    } catch (failure) {
      if (isRefusal(failure)) written = undefined;
      throw failure;
    }
  };
}

async function write(params: ArticleGenerateParams): Promise<WrittenArticle> {
  const article = await generateArticle(params);
  const title = article.title.trim();
  return title ? { title, content: article.content } : parseTitleAndContent(article.content);
}
