import { createUnfinished } from "@/data/unfinished";
import type { ArticleGenerateParams } from "@/routes";
import { isRecord } from "@/services/isRecord";

export interface WrittenArticle {
  title: string;
  content: string;
}

interface ArticleOrder {
  params: ArticleGenerateParams;
  /** What is left then is to store it. */
  written?: WrittenArticle;
}

const isOrder = (value: unknown): value is ArticleOrder =>
  isRecord(value) && isRecord(value.params) && Array.isArray(value.params.words);

/** Articles that were ordered and are not stored yet, each by the key that it is stored with. */
export const articleOrders = createUnfinished("selvano_article_orders", isOrder);
