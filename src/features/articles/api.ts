import { captureProductEvent } from "@/analytics/session";
import {
  flag,
  listOf,
  number,
  optional,
  type Read,
  record,
  recordInEitherCase,
  required,
  text,
} from "@/data/answer";
import { acceptedData, answeredData } from "@/data/envelope";
import { compatClient, directClient, underKey } from "@/data/http";
import { sendOnce } from "@/data/sendOnce";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";
import { dedupeWords } from "@/features/words/articleWords";
import type { ArticleGenerateParams } from "@/routes";
import { type ArticleRef, parseArticleRef, toArticleNumber } from "@/services/articleRef";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { loadCachedUserSettings, saveCachedUserSettings } from "@/services/userSettings";

export type ArticleListType = "all" | "pasted" | "ai" | "read" | "later" | "collect";

export interface ArticleSummary {
  id: ArticleRef;
  title: string;
  excerpt: string;
  /** "curated" for an article of the feeds; every other is the learner's own. */
  kind: string;
  /** how an own article came about: "manual", "ai" or "read_later" */
  source?: string;
  from_later?: boolean;
  created_at?: string;
  word_count?: number;
  cover_palette?: string;
  /** "image" when the cover is a picture */
  cover_kind?: string;
  cover_image_url?: string;
  cover_emoji?: string;
}

export interface ArticleListPage {
  list: ArticleSummary[];
  /** in all pages */
  total: number;
}

export interface ArticleReaderData {
  id: ArticleRef;
  /** translated, when there is an `original_title` */
  title: string;
  original_title?: string;
  content: string;
  /** when the learner finished the article */
  read_at?: string | null;
  translation_available?: boolean;
  translation_locale?: string;
  translation_revision?: string;
  /** Blank lines part its paragraphs, as in `content`. */
  body_translation?: string;
}

export interface GeneratedArticle {
  /** Empty when it is to be taken from the text. */
  title: string;
  content: string;
}

export interface ArticleTranslationResult {
  translationAvailable: boolean;
  /** Blank lines part its paragraphs, as in the article. */
  bodyTranslation: string;
  translationLocale: string;
}

const readSummary: Read<ArticleSummary> = record({
  id: required(text),
  title: text,
  excerpt: text,
  kind: text,
  source: optional(text),
  from_later: flag,
  created_at: optional(text),
  word_count: number,
  cover_palette: optional(text),
  cover_kind: optional(text),
  cover_image_url: optional(text),
  cover_emoji: optional(text),
});

const readListPage: Read<ArticleListPage> = record({ list: listOf(readSummary), total: number });

const readReaderData: Read<ArticleReaderData> = record({
  id: required(text),
  title: text,
  original_title: optional(text),
  content: text,
  read_at: optional(text),
  translation_available: flag,
  translation_locale: optional(text),
  translation_revision: optional(text),
  body_translation: optional(text),
});

const readGenerated: Read<GeneratedArticle> = record({ title: text, content: required(text) });

const readTranslation: Read<ArticleTranslationResult> = record({
  translationAvailable: flag,
  bodyTranslation: text,
  translationLocale: text,
});

const readCollected = record({ ids: listOf(required(text)) });

/** A text that is sent again after a failure is stored once. */
export async function addArticle(
  title: string,
  content: string,
  source: "manual" | "ai",
  key?: string,
): Promise<ArticleSummary> {
  const body = { title, content, source, show_learn: false };
  const send = async (headers: object) => {
    const answer = await compatClient.post("/article/add", body, { headers });
    return answeredData(answer, "Failed to add article", readSummary);
  };
  return sendOnce(body, send, key);
}

/** For own articles; `markRecommendRead` is for those of the feeds. */
export async function markArticleAsRead(ref: ArticleRef, key?: string): Promise<void> {
  const body = { id: toArticleNumber(ref) };
  acceptedData(await compatClient.post("/article/read", body, underKey(key)), "Failed to mark as read");
  refreshTasksAfterPause();
  captureProductEvent({ name: "learning_action_completed", properties: { action: "article_read" } });
}

export async function getArticleList(
  type: ArticleListType,
  { offset, limit }: { offset: number; limit: number },
): Promise<ArticleListPage> {
  const params = { type, offset, limit, summary: true };
  const answer = await compatClient.get("/article/list", { params });
  return answeredData(answer, "Failed to get article list", readListPage);
}

export async function getArticleForReader(ref: ArticleRef): Promise<ArticleReaderData> {
  const answer = await compatClient.get(`/article/reader/${encodeURIComponent(ref)}`);
  return answeredData(answer, "Failed to load article", readReaderData);
}

export async function generateArticle(params: ArticleGenerateParams): Promise<GeneratedArticle> {
  const answer = await compatClient.post("/article/generate", params);
  const article = answeredData(answer, "Failed to generate article", readGenerated);
  refreshTasksAfterPause();
  await persistGeneratedArticlePreferences(params);
  return article;
}

/** The next article is offered with the level and length that were chosen for this one. */
async function persistGeneratedArticlePreferences({
  proficiencyLevel,
  targetLength,
  targetLengthAuto,
}: ArticleGenerateParams) {
  const length = Number(targetLength) > 0 ? Number(targetLength) : undefined;
  if (!proficiencyLevel && !targetLengthAuto && !length) return;
  const space = (await loadCachedUserSettings())?.currentLearningSpace;
  if (!space) return;
  await saveCachedUserSettings({
    currentLearningSpace: {
      ...space,
      preferredArticleLevel: proficiencyLevel || space.preferredArticleLevel,
      preferredArticleLength: targetLengthAuto ? 0 : (length ?? space.preferredArticleLength),
    },
  });
}

const idAndKind = (ref: ArticleRef) => {
  const { articleId, articleKind } = parseArticleRef(ref);
  return { id: articleId, kind: articleKind };
};

export async function collectArticle(ref: ArticleRef): Promise<void> {
  acceptedData(await compatClient.post("/article/collect", idAndKind(ref)), "Failed to favorite article");
}

export async function uncollectArticle(ref: ArticleRef): Promise<void> {
  acceptedData(await compatClient.post("/article/uncollect", idAndKind(ref)), "Failed to unfavorite article");
}

export async function getCollectedArticleIds(): Promise<ArticleRef[]> {
  const answer = await compatClient.get("/article/collected-ids");
  return answeredData(answer, "Failed to get collected ids", readCollected).ids;
}

export async function updateArticle(ref: ArticleRef, title: string, content: string): Promise<void> {
  const body = { id: toArticleNumber(ref), title, content };
  acceptedData(await compatClient.post("/article/update", body), "Failed to update article");
}

export async function deleteArticle(ref: ArticleRef): Promise<void> {
  const body = { id: toArticleNumber(ref) };
  acceptedData(await compatClient.post("/article/del", body), "Failed to delete article");
}

/** Tells the server how much of an article was heard. Never fails: the learner has no part in it. */
export async function reportArticleListen(
  ref: ArticleRef,
  coveredRatio: number,
  durationSeconds: number,
): Promise<void> {
  const { id, kind } = idAndKind(ref);
  if (id === 0) return;
  const body = {
    id,
    coveredRatio: Math.min(1, Math.max(0, coveredRatio)),
    durationSeconds: Math.max(0, Math.round(durationSeconds)),
    kind,
  };
  const report = {
    category: "api",
    errorCode: "ARTICLE_LISTEN_REPORT_FAILED",
    operation: "article_listen_report",
    screen: "Reading",
    context: { articleId: ref },
  };
  try {
    await withFailureReport(report, () => directClient.post("/front/article/v1/listen", body));
    refreshTasksAfterPause();
  } catch (error) {
    console.warn("article listen report failed", error);
  }
}

/** Has the server translate an article into the learner's support language, which can take two minutes. */
export async function generateArticleTranslation(
  ref: ArticleRef,
  signal?: AbortSignal,
): Promise<ArticleTranslationResult> {
  const path = `/front/article/v1/reader/${encodeURIComponent(ref)}/translation`;
  return readTranslation((await directClient.post(path, undefined, { timeout: 135_000, signal })).data);
}

export const DEFAULT_FALLBACK_WORDS = [
  "serendipity",
  "resilience",
  "gratitude",
  "curiosity",
  "optimism",
  "perseverance",
  "empathy",
  "harmony",
  "vitality",
  "momentum",
];

const readFallbackWords = recordInEitherCase({ fallbackWords: listOf(text) });

/** Ten words for an article of somebody who has none of their own yet. Never fails. */
export async function getHomeFallbackWords(): Promise<string[]> {
  try {
    const { data } = await directClient.get("/front/home/v1/content/config");
    const words = dedupeWords(readFallbackWords(data).fallbackWords);
    if (words.length === DEFAULT_FALLBACK_WORDS.length) return words;
  } catch {
    // The built-in ones serve as well.
  }
  return [...DEFAULT_FALLBACK_WORDS];
}
