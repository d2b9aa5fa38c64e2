import { acceptedData, answeredData } from "@/data/envelope";
import { compatClient, directClient, getApiClientCachedSettingsSnapshot } from "@/data/http";
import type {
  LexiconCatalogEntry,
  LexiconCheckinStatus,
  LexiconReviewOption,
  LexiconWord,
  LexiconWordExamples,
  ReleaseNewWordsResult,
  ReviewContentStatus,
  ReviewContentTask,
  UserLexiconConfig,
  UserLexiconUpdate,
} from "./lexiconTypes";
import type { WordListPage, WordStatus } from "./types";

export async function getLexicons(): Promise<LexiconCatalogEntry[]> {
  const answer = await compatClient.get("/lexicons");
  return acceptedData<{ list?: LexiconCatalogEntry[] }>(answer, "Failed to load lexicons")?.list ?? [];
}

export async function getUserLexicons(): Promise<UserLexiconConfig[]> {
  const answer = await compatClient.get("/user/lexicons");
  return acceptedData<{ list?: UserLexiconConfig[] }>(answer, "Failed to load user lexicons")?.list ?? [];
}

export async function updateUserLexicons(list: UserLexiconUpdate[]): Promise<void> {
  acceptedData(await compatClient.post("/user/lexicons/update", { list }), "Failed to update user lexicons");
}

export async function getLexiconWords(
  lexiconId: number,
  params: { status: WordStatus; offset: number; limit: number; sort?: string },
): Promise<WordListPage<LexiconWord>> {
  const answer = await compatClient.get(`/lexicons/${lexiconId}/words`, { params });
  const page = acceptedData<Partial<WordListPage<LexiconWord>>>(answer, "Failed to load lexicon words");
  return { total: page?.total ?? 0, list: page?.list ?? [] };
}

export const getLexiconWordsCount = async (lexiconId: number, status: WordStatus): Promise<number> =>
  (await getLexiconWords(lexiconId, { status, offset: 0, limit: 0 })).total;

/** Which wordbooks hold the words of a page. */
export async function pageMatch(words: string[]): Promise<unknown[]> {
  const answer = await compatClient.post("/lexicons/page-match", { words });
  return acceptedData<{ words?: unknown[] }>(answer, "Failed to match page words")?.words ?? [];
}

export async function getReviewOptions(): Promise<LexiconReviewOption[]> {
  const answer = await compatClient.get("/lexicons/review-options");
  const data = acceptedData<{ lexicons?: LexiconReviewOption[] }>(answer, "Failed to load review options");
  return data?.lexicons ?? [];
}

export async function getCheckinStatus(): Promise<LexiconCheckinStatus> {
  const answer = await compatClient.get("/lexicons/checkin/status");
  const data = acceptedData<Partial<LexiconCheckinStatus>>(answer, "Failed to load checkin status");
  return {
    global_checked_in: data?.global_checked_in ?? false,
    participating_lexicon_count: data?.participating_lexicon_count ?? 0,
    all_participating_lexicons_idle: data?.all_participating_lexicons_idle ?? false,
    manual_checkin_allowed: data?.manual_checkin_allowed ?? false,
    lexicons: data?.lexicons ?? [],
  };
}

export async function getLexiconWordExamples(
  lexiconId: number,
  wordId: number,
): Promise<LexiconWordExamples> {
  const answer = await compatClient.get(`/lexicons/${lexiconId}/word/${wordId}/examples`);
  const data = acceptedData<Partial<LexiconWordExamples>>(answer, "Failed to load lexicon examples");
  return { ...data, examples: data?.examples ?? [] };
}

export async function deleteCustomLexiconWord(lexiconId: number, wordId: number): Promise<void> {
  const settings = getApiClientCachedSettingsSnapshot();
  const language = settings?.currentLearningSpace?.learningLanguage || settings?.learningLanguage || "en";
  await directClient.delete("/front/lexicon/v1/custom/word", {
    data: { lexiconId, wordId },
    headers: { "X-Learning-Language": language },
  });
}

/** New words to learn today. Without a count the server decides how many. */
export async function releaseNewWords(lexiconId: number, count = 0): Promise<ReleaseNewWordsResult> {
  const body = count > 0 ? { lexiconId, count } : { lexiconId };
  const { data } = await directClient.post("/front/lexicon/v1/release-new-words", body);
  return normalizeReleaseNewWordsResult(data);
}

export function normalizeReleaseNewWordsResult(body: unknown): ReleaseNewWordsResult {
  const read = reader(body);
  const words = read("words", "words");
  return {
    requestedCount: numberOf(read("requestedCount", "requested_count")),
    releasedCount: numberOf(read("releasedCount", "released_count")),
    dailyReleaseCap: numberOf(read("dailyReleaseCap", "daily_release_cap")),
    todayReleasedTotal: numberOf(read("todayReleasedTotal", "today_released_total")),
    remainingCap: numberOf(read("remainingCap", "remaining_cap")),
    capReached: Boolean(read("capReached", "cap_reached")),
    unreleasedCount: numberOf(read("unreleasedCount", "unreleased_count")),
    words: (Array.isArray(words) ? words : []).map((item) => ({
      wordId: numberOf(reader(item)("wordId", "word_id")),
      word: String(reader(item)("word", "word") ?? ""),
    })),
  };
}

const reader = (record: unknown) => (name: string, serverName: string) =>
  Object(record)[name] ?? Object(record)[serverName];

function numberOf(value: unknown): number {
  const number = Number(value ?? 0);
  return Number.isFinite(number) ? number : 0;
}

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
  return answeredData(answer, "Failed to generate review content");
}

export async function getReviewContentStatus(taskId: string | number): Promise<ReviewContentStatus> {
  const params = { task_id: taskId };
  const answer = await compatClient.get("/vocabulary/review-content-status", { params });
  return answeredData(answer, "Failed to get review status");
}
