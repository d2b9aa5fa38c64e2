import { listOf, record } from "@/data/answer";
import { acceptedData, answeredData } from "@/data/envelope";
import { compatClient, directClient } from "@/data/http";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";
import { currentLearningLanguage } from "./learningLanguage";
import {
  type LexiconCatalogEntry,
  type LexiconCheckinStatus,
  type LexiconReviewOption,
  type LexiconWord,
  type LexiconWordExamples,
  type ReleaseNewWordsResult,
  type ReviewContentStatus,
  type ReviewContentTask,
  readLexiconCatalogEntry,
  readLexiconCheckinStatus,
  readLexiconReviewOption,
  readLexiconWord,
  readLexiconWordExamples,
  readReleaseNewWordsResult,
  readReviewContentStatus,
  readReviewContentTask,
  readUserLexiconConfig,
  type UserLexiconConfig,
  type UserLexiconUpdate,
} from "./lexiconTypes";
import { readPageOf, type WordListPage, type WordStatus } from "./types";

export async function getLexicons(): Promise<LexiconCatalogEntry[]> {
  const answer = await compatClient.get("/lexicons");
  const read = record({ list: listOf(readLexiconCatalogEntry) });
  return acceptedData(answer, "Failed to load lexicons", read)?.list ?? [];
}

export async function getUserLexicons(): Promise<UserLexiconConfig[]> {
  const answer = await compatClient.get("/user/lexicons");
  const read = record({ list: listOf(readUserLexiconConfig) });
  return acceptedData(answer, "Failed to load user lexicons", read)?.list ?? [];
}

export async function updateUserLexicons(list: UserLexiconUpdate[]): Promise<void> {
  acceptedData(await compatClient.post("/user/lexicons/update", { list }), "Failed to update user lexicons");
}

export async function getLexiconWords(
  lexiconId: number,
  params: { status: WordStatus; offset: number; limit: number; sort?: string },
): Promise<WordListPage<LexiconWord>> {
  const answer = await compatClient.get(`/lexicons/${lexiconId}/words`, { params });
  const page = acceptedData(answer, "Failed to load lexicon words", readPageOf(readLexiconWord));
  return page ?? { total: 0, list: [] };
}

export const getLexiconWordsCount = async (lexiconId: number, status: WordStatus): Promise<number> =>
  (await getLexiconWords(lexiconId, { status, offset: 0, limit: 0 })).total;

/** Which wordbooks hold the words of a page. */
export async function pageMatch(words: string[]): Promise<unknown[]> {
  const answer = await compatClient.post("/lexicons/page-match", { words });
  const read = record({ words: listOf((word) => word) });
  return acceptedData(answer, "Failed to match page words", read)?.words ?? [];
}

export async function getReviewOptions(): Promise<LexiconReviewOption[]> {
  const answer = await compatClient.get("/lexicons/review-options");
  const read = record({ lexicons: listOf(readLexiconReviewOption) });
  return acceptedData(answer, "Failed to load review options", read)?.lexicons ?? [];
}

export async function getCheckinStatus(): Promise<LexiconCheckinStatus> {
  const answer = await compatClient.get("/lexicons/checkin/status");
  const read = readLexiconCheckinStatus;
  return acceptedData(answer, "Failed to load checkin status", read) ?? read({});
}

export async function getLexiconWordExamples(
  lexiconId: number,
  wordId: number,
): Promise<LexiconWordExamples> {
  const answer = await compatClient.get(`/lexicons/${lexiconId}/word/${wordId}/examples`);
  const read = readLexiconWordExamples;
  return acceptedData(answer, "Failed to load lexicon examples", read) ?? read({});
}

export async function deleteCustomLexiconWord(lexiconId: number, wordId: number): Promise<void> {
  await directClient.delete("/front/lexicon/v1/custom/word", {
    data: { lexiconId, wordId },
    headers: { "X-Learning-Language": currentLearningLanguage() },
  });
  refreshTasksAfterPause();
}

/** New words to learn today. Without a count the server decides how many. */
export async function releaseNewWords(lexiconId: number, count = 0): Promise<ReleaseNewWordsResult> {
  const body = count > 0 ? { lexiconId, count } : { lexiconId };
  const { data } = await directClient.post("/front/lexicon/v1/release-new-words", body);
  return normalizeReleaseNewWordsResult(data);
}

/** An answer without a body counts as one without new words. */
export const normalizeReleaseNewWordsResult = (body: unknown): ReleaseNewWordsResult =>
  readReleaseNewWordsResult(body || {});

/** Has the server prepare the cards of a review; a later batch names its session and its offset. */
export async function startReviewContent(
  sessionId = "",
  batchOffset = 0,
  batchSize = 0,
  lexiconId = 0,
): Promise<ReviewContentTask> {
  const params = {
    session_id: sessionId || undefined,
    batch_offset: batchOffset > 0 ? batchOffset : undefined,
    batch_size: batchSize > 0 ? batchSize : undefined,
    lexicon_id: lexiconId || undefined,
  };
  const answer = await compatClient.get("/vocabulary/review-content", { params });
  return answeredData(answer, "Failed to generate review content", readReviewContentTask);
}

export async function getReviewContentStatus(taskId: string): Promise<ReviewContentStatus> {
  const params = { task_id: taskId };
  const answer = await compatClient.get("/vocabulary/review-content-status", { params });
  return answeredData(answer, "Failed to get review status", readReviewContentStatus);
}
