import { captureProductEvent } from "@/analytics/session";
import { acceptedData, answeredData } from "@/data/envelope";
import { compatClient, createIdempotencyKey } from "@/data/http";
import { isTransientNetworkError } from "@/data/queryClient";
import { sleep, systemClock } from "@/platform/clock";
import type {
  ArticleLearningWords,
  AutoCheckinResult,
  BatchQueryResult,
  EncounterInput,
  HomeGenerationCandidate,
  ReviewFinishResult,
  ReviewResultItem,
  WordDetailExampleSources,
  WordEncounter,
  WordExample,
  WordListPage,
  WordStatus,
  WordTranslation,
} from "./types";

const SUBMIT_ATTEMPTS = 3;

/** The meaning of a word in its sentence. `articleRef` names the article it stands in, if there is one. */
export async function translateWord(
  word: string,
  context: string,
  articleRef?: string,
  encounter?: EncounterInput,
): Promise<WordTranslation> {
  const body = { word, context, article_id: articleRef, url: "corvane-mobile", encounter };
  return answeredData(await compatClient.post("/word/translate/enhanced", body), "Failed to translate");
}

export async function addWords(words: string[], status: WordStatus): Promise<void> {
  const body = { words, status, with_translate: false };
  acceptedData(await compatClient.post("/word/add", body), "Failed to add word");
  countSavedWords(status);
}

/** One encounter for each word. */
export async function addWordsWithEncounter(
  words: string[],
  status: WordStatus,
  encounters: EncounterInput[],
): Promise<void> {
  const body = { words, status, encounters };
  acceptedData(await compatClient.post("/word/add/enhanced", body), "Failed to add word");
  countSavedWords(status);
}

function countSavedWords(status: WordStatus) {
  if (status !== "learning") return;
  captureProductEvent({ name: "learning_action_completed", properties: { action: "word_saved" } });
}

export async function updateWordStatus(word: string, status: WordStatus, lexiconId?: number): Promise<void> {
  const body = { words: [word], status, lexicon_id: lexiconId, with_translate: false };
  acceptedData(await compatClient.post("/word/add", body), "Failed to update status");
}

export async function deleteWord(word: string): Promise<void> {
  acceptedData(await compatClient.post("/word/del", { word }), "Failed to delete");
}

/** Sorted by 0 newest, 1 oldest, 2 hardest, 3 easiest, 4 a to z, 5 z to a. */
export async function getWordList(
  status?: WordStatus,
  offset = 0,
  limit = 50,
  sort = 0,
): Promise<WordListPage> {
  const params = { offset, limit, sort, status };
  return answeredData(await compatClient.get("/word/list", { params }), "Failed to get word list");
}

/** Which of the words are in the learner's wordbook. Never fails: without an answer none is. */
export async function batchQueryWords(words: string[]): Promise<BatchQueryResult> {
  try {
    return answeredData(await compatClient.post("/word/batch-query", { words }), "Failed to query words");
  } catch {
    return { words: [], totalQueried: words.length, totalFound: 0 };
  }
}

export async function getWordDetailExampleSources(word: {
  userWordId?: number;
  wordId?: number;
  currentLexiconId?: number;
}): Promise<WordDetailExampleSources> {
  const params = {
    user_word_id: word.userWordId,
    word_id: word.wordId,
    current_lexicon_id: word.currentLexiconId,
  };
  const sources = answeredData<WordDetailExampleSources>(
    await compatClient.get("/word/detail-example-sources", { params }),
    "Failed to get word detail example sources",
  );
  return {
    ...sources,
    ai_examples: sources.ai_examples ?? [],
    matched_system_lexicons: sources.matched_system_lexicons ?? [],
  };
}

/** Sent again when no answer comes, always under one key, so that the server counts each outcome once. */
export async function submitReviewFinish(
  list: ReviewResultItem[],
  lexiconId?: number,
): Promise<ReviewFinishResult> {
  const headers: Record<string, string> = { "Idempotency-Key": createIdempotencyKey() };
  if (lexiconId) headers["X-Lexicon-Id"] = String(lexiconId);
  for (let attempt = 1; ; attempt += 1) {
    try {
      const answer = await compatClient.post("/word/review/finish", { result: { list } }, { headers });
      const data = acceptedData<{
        results?: ReviewFinishResult["results"];
        auto_checkin?: AutoCheckinResult;
      }>(answer, "Failed to submit review");
      return { results: data?.results ?? [], autoCheckin: data?.auto_checkin };
    } catch (error) {
      if (attempt === SUBMIT_ATTEMPTS || !isTransientNetworkError(error)) throw error;
      await sleep(systemClock, attempt * 1000);
    }
  }
}

/** A way to remember the word, in Markdown. */
export async function getMnemonic(word: string): Promise<{ mnemonic: string }> {
  return answeredData(await compatClient.post("/word/mnemonic", { word }), "Failed to get mnemonic");
}

/** Words of the learner that an article may be written around. Never fails and never takes long. */
export async function getHomeGenerationCandidates(limit = 100): Promise<HomeGenerationCandidate[]> {
  try {
    const request = { params: { limit }, timeout: 5000 };
    const answer = await compatClient.get("/word/home-generation-candidates", request);
    return acceptedData<{ list?: HomeGenerationCandidate[] }>(answer, "")?.list ?? [];
  } catch {
    return [];
  }
}

/** A refusal reads as no encounters. */
export async function getWordEncounters(word: string): Promise<WordEncounter[]> {
  const { data: envelope } = await compatClient.get(`/word/encounters/${encodeURIComponent(word)}`);
  return (envelope.code === 0 && envelope.data?.encounters) || [];
}

/** What the learner studies of a text, from every wordbook. */
export async function getArticleLearningWords(content: string): Promise<ArticleLearningWords> {
  const body = { content, include_definitions: true };
  return answeredData(
    await compatClient.post("/vocabulary/article-learning-words", body),
    "Failed to get article learning words",
  );
}

export async function getFamiliarWordList(offset = 0, limit = 50): Promise<WordListPage> {
  const params = { offset, limit, sort: 0 };
  return answeredData(
    await compatClient.get("/word/familiar/list", { params }),
    "Failed to get familiar word list",
  );
}

export async function getRenderedExamples(word: string): Promise<WordExample[]> {
  const fallback = "Failed to get rendered examples";
  const answer = await compatClient.get(`/word/${encodeURIComponent(word)}/examples/rendered`);
  return answeredData({ data: { ...answer.data, data: answer.data.data?.examples } }, fallback);
}
