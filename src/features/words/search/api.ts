import {
  flag,
  listOf,
  number,
  optional,
  orElse,
  type Read,
  record,
  required,
  text,
  UnreadableAnswerError,
} from "@/data/answer";
import { directClient } from "@/data/http";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";
import { currentLearningLanguage } from "@/features/words/learningLanguage";
import { readPhonetics, wordStatus } from "@/features/words/types";
import type { SearchHistoryGroup, SearchIntent } from "./intent";

const itemsOf = <T>(read: (value: unknown) => T) => record({ items: listOf(read) });

export type SearchHistoryItem = ReturnType<typeof readHistoryItem>;
const readHistoryItem = record({ id: required(text), query: required(text), intent: text });

export type WordLookupResult = ReturnType<typeof readLookup>;
const readLookup = record({
  found: flag,
  word: text,
  /** 0: none */
  wordId: number,
  phonetics: optional(readPhonetics),
  cefrBand: text,
  definition: text,
  /** What the learner knows of it; nothing for a word that is not in their wordbook. */
  userWord: optional(
    record({ status: orElse(wordStatus, "learning"), queryCount: number, appearanceCount: number }),
  ),
});

export type WordSuggestion = ReturnType<typeof readSuggestion>;
const readSuggestion = record({
  word: required(text),
  wordId: number,
  /** "fuzzy": somebody may have mistyped it */
  matchType: text,
  userStatus: optional(wordStatus),
  cefrBand: text,
  definition: text,
});

export type WordCandidate = ReturnType<typeof readCandidate>;
const readCandidate = record({
  word: required(text),
  pos: text,
  register: text,
  nuance: text,
  example: text,
  exampleTranslation: text,
});

export type SentenceExpression = ReturnType<typeof readExpression>;
const readExpression = record({ text: required(text), style: text, note: text });

/** What the server found for a text in which it saw a sense. Without a list, there is no answer. */
function readFinds<T>(read: Read<T>, data: unknown) {
  const { isValid, items } = record({ isValid: flag, items: optional(listOf(read)) })(data);
  if (isValid && !items) throw new UnreadableAnswerError("a list", data);
  return { isValid, items: items ?? [] };
}

export async function suggestWords(q: string, limit = 8): Promise<WordSuggestion[]> {
  const { data } = await directClient.get("/front/word/v1/suggest", { params: { q, limit } });
  return itemsOf(readSuggestion)(data).items;
}

export async function lookupWord(query: string): Promise<WordLookupResult> {
  return readLookup((await directClient.post("/front/word/v1/lookup", { query })).data);
}

export async function fetchWordCandidates(query: string) {
  const { data } = await directClient.post("/front/ai/v1/word/candidates", { query });
  return readFinds(readCandidate, data);
}

export async function fetchSentenceExpressions(sentence: string) {
  const { data } = await directClient.post("/front/ai/v1/sentence/expressions", { sentence });
  return readFinds(readExpression, data);
}

export async function translateSentence(sentence: string, searchIntent: SearchIntent): Promise<string> {
  const body = { sentence, searchIntent };
  const { data } = await directClient.post("/front/ai/v1/sentence/translate", body);
  return record({ content: text })(data).content.trim();
}

export async function getSearchHistory(
  group: SearchHistoryGroup = "",
  limit = 20,
): Promise<SearchHistoryItem[]> {
  const { data } = await directClient.get("/front/word/v1/search-history", { params: { group, limit } });
  return itemsOf(readHistoryItem)(data).items;
}

/** Without a group, everything goes. */
export async function clearSearchHistory(group: SearchHistoryGroup = ""): Promise<void> {
  await directClient.delete("/front/word/v1/search-history", group ? { params: { group } } : undefined);
}

export async function deleteSearchHistoryItem(id: string): Promise<void> {
  await directClient.delete(`/front/word/v1/search-history/${encodeURIComponent(id)}`);
}

export async function addWordFromDictionary(word: string): Promise<unknown> {
  const body = { words: [word], languageCode: currentLearningLanguage(), source: "dictionary" };
  const { data } = await directClient.post("/front/word/v1/add", body);
  refreshTasksAfterPause();
  return Array.isArray(data) ? (data[0] ?? null) : null;
}
