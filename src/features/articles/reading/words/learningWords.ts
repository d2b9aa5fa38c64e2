import type { QueryClient } from "@tanstack/react-query";
import { articleLearningWordsKey } from "@/features/articles/queries";
import type { ArticleLearningWords } from "@/features/words/types";
import { formsOf } from "./wordbooks";

// The list below the text changes while one reads; the server is not asked again for it.

interface Text {
  ref: string;
  content: string;
}

/** False when the word is in the list already. */
export function appendLearningWord(
  client: QueryClient,
  { ref, content }: Text,
  word: string,
  definition: string,
): boolean {
  const key = articleLearningWordsKey(ref, content);
  const known = client.getQueryData<ArticleLearningWords>(key);
  if (!known) {
    // A list of this word alone would pass for the whole list.
    void client.invalidateQueries({ queryKey: key });
    return true;
  }
  const { words, total } = known;
  if (words.some((entry) => formsOf(entry).includes(word))) return false;
  client.setQueryData<ArticleLearningWords>(key, {
    ...known,
    words: [...words, { word, definition, status: "learning" }],
    total: Math.max(total, words.length + 1),
  });
  return true;
}

export function removeLearningWord(client: QueryClient, { ref, content }: Text, word: string): void {
  client.setQueryData<ArticleLearningWords>(articleLearningWordsKey(ref, content), (known) => {
    return known && { ...known, words: known.words.filter((entry) => entry.word.toLowerCase() !== word) };
  });
}
