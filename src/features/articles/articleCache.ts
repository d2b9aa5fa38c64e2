import type { QueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import type { ArticleRef } from "@/services/articleRef";
import type { ArticleReaderData } from "./api";

/** Shows a favourite as added or removed before the server knows it. Returns the way back. */
export async function showCollected(
  client: QueryClient,
  ref: ArticleRef,
  isCollected: boolean,
): Promise<() => void> {
  const queryKey = queryKeys.articles.collectedIds;
  // An answer to an older question would turn the star back.
  await client.cancelQueries({ queryKey });
  const before = client.getQueryData<ArticleRef[]>(queryKey);
  const others = (before ?? []).filter((one) => one !== ref);
  const isThere = others.length < (before ?? []).length;
  if (!isCollected) client.setQueryData(queryKey, others);
  else if (!isThere) client.setQueryData(queryKey, [...others, ref]);
  return () => {
    if (!before) return void client.resetQueries({ queryKey });
    // Other favourites may have been added and removed since.
    client.setQueryData(queryKey, (now: ArticleRef[] = []) => [
      ...now.filter((one) => one !== ref),
      ...before.filter((one) => one === ref),
    ]);
  };
}

/** Puts an edited text into every copy that the reader keeps of it. */
export async function syncUpdatedArticleCache(
  client: QueryClient,
  { id, title, content }: { id: ArticleRef; title: string; content: string },
): Promise<void> {
  const queryKey = queryKeys.articles.reader(id);
  await client.cancelQueries({ queryKey });
  client.setQueriesData({ queryKey }, (article: ArticleReaderData | undefined) => {
    if (!article) return undefined;
    const { original_title, ...edited } = { ...article, title, content };
    if (content === article.content) return edited;
    const { body_translation, translation_locale, translation_revision, ...untranslated } = edited;
    return { ...untranslated, translation_available: false };
  });
}
