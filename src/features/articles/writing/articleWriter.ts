import { isRefusal } from "@/data/failureMessage";
import { createIdempotencyKey, sessionMark } from "@/data/http";
import { type ArticleSummary, generateArticle } from "@/features/articles/api";
import { parseTitleAndContent } from "@/features/articles/articleText";
import type { ArticleGenerateParams } from "@/routes";
import { articleOrders, type WrittenArticle } from "./articleOrders";

type Store = (article: WrittenArticle & { key: string }) => Promise<Pick<ArticleSummary, "id">>;

/** The orders that somebody sees to in this run, each with the session in which they do. */
const inHand = new Map<string, number>();

/** The keys of the orders that were left by a closed app or an ended session. */
export const findLeftOrders = (): string[] =>
  articleOrders.names().filter((key) => inHand.get(key) !== sessionMark());

/**
 * Has an article written and stored. The order stays on the device until then, and with it what has been written: when
 * storing it fails, or the app is closed, the next attempt only stores it, unless the server will not have it.
 */
export function createArticleWriter(
  params: ArticleGenerateParams,
  store: Store,
  key: string = createIdempotencyKey(),
) {
  inHand.set(key, sessionMark());
  let written = articleOrders.get(key)?.written;
  const keep = () => articleOrders.set(key, { params, written });
  keep();
  return {
    async attempt() {
      written ??= await write(params);
      keep();
      const article = written;
      try {
        const { id } = await store({ ...article, key });
        articleOrders.remove(key);
        return { articleId: id, ...article };
      } catch (failure) {
        if (isRefusal(failure)) {
          written = undefined;
          keep();
        }
        throw failure;
      }
    },
    giveUp: () => articleOrders.remove(key),
  };
}

async function write(params: ArticleGenerateParams): Promise<WrittenArticle> {
  const article = await generateArticle(params);
  const title = article.title.trim();
  return title ? { title, content: article.content } : parseTitleAndContent(article.content);
}
