import { createUnfinished } from "@/data/unfinished";
import type { ArticleRef } from "@/services/articleRef";
import { isRecord } from "@/services/isRecord";

export interface FinishedArticle {
  /** Empty when the server knows that it was read, or does not keep it. */
  ref: ArticleRef;
  familiarWords: string[];
}

const isFinished = (value: unknown): value is FinishedArticle =>
  isRecord(value) && typeof value.ref === "string" && Array.isArray(value.familiarWords);

/** Articles that were finished while the server could not hear of it. */
export const finishedArticles = createUnfinished("selvano_finished_articles", isFinished);
