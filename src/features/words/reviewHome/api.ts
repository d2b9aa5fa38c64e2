import { listOf, number, optional, type Read, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

const PATH = "/front/review/v1/example-sources";

const readSource = record({
  /** names it in the saved order */
  sourceName: required(text),
  displayName: optional(text),
  platformOrder: number,
  userRank: number,
});

const normalizeSourceList: Read<ReviewExampleSource[]> = (value) =>
  listOf(readSource)(value).map(({ displayName, ...source }) => ({
    ...source,
    displayName: displayName ?? source.sourceName,
  }));

export interface ReviewExampleSource {
  sourceName: string;
  displayName: string;
  platformOrder: number;
  userRank: number;
}

/** Where the sentences on the review cards of a wordbook come from. */
export type ReviewExamplePrefs = ReturnType<typeof readPrefs>;
const readPrefs = record({
  /** Whatever is saved belongs to this wordbook, which may not be the one that was asked for. */
  lexiconId: number,
  lexiconName: text,
  /** "corpus_first", or made for each meaning */
  mode: text,
  showDedicatedExamples: (value) => value !== false,
  dedicatedSources: normalizeSourceList,
  /** in the learner's order */
  sources: normalizeSourceList,
});

export interface ReviewExamplePrefsUpdate {
  lexiconId: number;
  mode?: "ai_first" | "corpus_first";
  showDedicatedExamples?: boolean;
  /** every source, by name */
  order?: string[];
}

const isLexiconId = (id: unknown): id is number => typeof id === "number" && Number.isFinite(id) && id > 0;

/** Without a wordbook the server chooses one. */
export async function getReviewExamplePrefs(lexiconId?: number | null): Promise<ReviewExamplePrefs> {
  const params = isLexiconId(lexiconId) ? { lexiconId } : undefined;
  const { data } = await directClient.get(PATH, { params });
  return readPrefs(data || {});
}

export async function saveReviewExamplePrefs(update: ReviewExamplePrefsUpdate): Promise<void> {
  const { lexiconId } = update;
  if (!isLexiconId(lexiconId)) {
    console.warn("saveReviewExamplePrefs: invalid lexiconId, dropped", lexiconId);
    throw new Error(`saveReviewExamplePrefs: invalid lexiconId ${lexiconId}`);
  }
  await directClient.put(PATH, update);
}
