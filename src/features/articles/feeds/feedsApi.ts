import { captureProductEvent } from "@/analytics/session";
import { flag, listOf, number, optional, orElse, type Read, record, required, text } from "@/data/answer";
import { directClient, underKey } from "@/data/http";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";

/** What every card of the feeds shows and the reader opens. */
export interface FeedArticle {
  /** in the language that the learner wants headlines in */
  title: string;
  /** in the article's own language */
  originalTitle?: string;
  subtitle?: string;
  sourceName?: string;
  body: string;
  excerpt?: string;
  /** such as "b1" */
  difficultyCode?: string;
  categoryIds?: number[];
  categoryNames?: string[];
  categoryId?: number;
  categoryName?: string;
  categorySlug?: string;
  style?: string;
  wordCount?: number;
  topicTags?: string[];
  /** how many of the learner's words the article holds */
  learningWordHits?: number;
  /** "image" shows `coverImageUrl`, anything else the emoji */
  coverKind?: string;
  coverEmoji?: string;
  coverImageUrl?: string;
  coverPalette?: string;
}

export interface CuratedArticle extends FeedArticle {
  id: number;
  languageCode: string;
  isPinned: boolean;
  publishedAt: string;
}

export interface CuratedSection {
  category: { id: number; slug: string; name: string };
  articles: CuratedArticle[];
}

export interface CuratedFeed {
  sections: CuratedSection[];
}

export interface CategoryPage {
  articles: CuratedArticle[];
  page: number;
  hasMore: boolean;
}

export interface DailyRecommendItem extends FeedArticle {
  articleId: number;
  readAt?: string;
  /** "archived": can no longer be opened */
  status?: string;
}

export interface DailyRecommendDay {
  /** such as "2027-03-01", in UTC */
  feedDate: string;
  items: DailyRecommendItem[];
}

export interface RecommendChoices {
  preferredArticleLevel: string;
  /** in words; 0: any */
  preferredArticleLength: number;
  interestTopicSlugs: string[];
  /** slugs */
  preferredAlbums: string[];
  preferredArticleStyles: string[];
  /** a locale or one of the two values below */
  articleTitleLocale: string;
}

export interface RecommendPreferences extends RecommendChoices {
  availableTopics: { slug: string }[];
  availableAlbums: { id: number; name: string; slug: string }[];
  availableTitleLocales: { value: string; label: string }[];
  supportLocale: string;
}

export interface LocalizedTopic {
  slug: string;
  label: string;
  sortOrder: number;
}

/** The album that stands for the recommendations of each day. */
export const RECOMMENDED_ALBUM_SLUG = "recommended";
export const TITLE_LOCALE_ORIGINAL = "original";
export const TITLE_LOCALE_FOLLOW_SUPPORT = "";
export const CURATED_ARTICLE_STYLES = ["news", "story", "dialogue", "essay"] as const;

const words = optional(text);

const feedArticle = {
  title: text,
  originalTitle: words,
  subtitle: words,
  sourceName: words,
  body: text,
  excerpt: words,
  difficultyCode: words,
  categoryIds: optional(listOf(required(number))),
  categoryNames: optional(listOf(required(text))),
  categoryId: optional(number),
  categoryName: words,
  categorySlug: words,
  style: words,
  wordCount: optional(number),
  topicTags: optional(listOf(required(text))),
  learningWordHits: optional(number),
  coverKind: words,
  coverEmoji: words,
  coverImageUrl: words,
  coverPalette: words,
};

const readCuratedArticles: Read<CuratedArticle[]> = listOf(
  record({
    ...feedArticle,
    id: required(number),
    languageCode: text,
    isPinned: flag,
    publishedAt: text,
  }),
);

const readCuratedFeed: Read<CuratedFeed> = record({
  sections: listOf(
    record({
      category: record({ id: required(number), slug: text, name: text }),
      articles: readCuratedArticles,
    }),
  ),
});

const readCategoryPage: Read<CategoryPage> = record({
  articles: readCuratedArticles,
  page: required(number),
  hasMore: flag,
});

const readDailyFeed: Read<{ days: DailyRecommendDay[] }> = record({
  days: listOf(
    record({
      feedDate: required(text),
      items: listOf(record({ ...feedArticle, articleId: required(number), readAt: words, status: words })),
    }),
  ),
});

export const getCuratedFeed = async (): Promise<CuratedFeed> =>
  readCuratedFeed((await directClient.get("/front/home/v1/curated/feed")).data);

export async function getCategoryArticles(categoryId: number, page = 1, size = 20): Promise<CategoryPage> {
  const params = { categoryId, page, size };
  return readCategoryPage(
    (await directClient.get("/front/home/v1/curated/category/articles", { params })).data,
  );
}

export async function getDailyRecommendFeed(
  days = 14,
  excludeIds: number[] = [],
): Promise<{ days: DailyRecommendDay[] }> {
  const params = excludeIds.length > 0 ? { days, excludeIds: excludeIds.join(",") } : { days };
  return readDailyFeed((await directClient.get("/front/home/v1/recommend/feed", { params })).data);
}

export async function markRecommendRead(articleId: number, key?: string): Promise<void> {
  await directClient.post("/front/home/v1/recommend/mark-read", { articleId }, underKey(key));
  refreshTasksAfterPause();
  captureProductEvent({ name: "learning_action_completed", properties: { action: "article_read" } });
}

const PREFERENCES_PATH = "/front/home/v1/recommend/preferences";

const DEFAULT_CHOICES: RecommendChoices = {
  preferredArticleLevel: "b1",
  preferredArticleLength: 0,
  interestTopicSlugs: [],
  preferredAlbums: [],
  preferredArticleStyles: [],
  articleTitleLocale: TITLE_LOCALE_FOLLOW_SUPPORT,
};

export const getRecommendPreferences = async (): Promise<RecommendPreferences> =>
  readPreferences((await directClient.get(PREFERENCES_PATH)).data, DEFAULT_CHOICES);

export async function updateRecommendPreferences(
  preferences: RecommendChoices & { supportLocale?: string },
): Promise<RecommendPreferences> {
  const { supportLocale, ...choices } = preferences;
  const body = Object.fromEntries(
    Object.keys(DEFAULT_CHOICES).map((name) => [name, choices[name as keyof RecommendChoices]]),
  );
  return readPreferences((await directClient.put(PREFERENCES_PATH, body)).data, preferences);
}

/** What the answer lacks is taken from `known`; the offers come from the answer alone. */
function readPreferences(
  answer: unknown,
  known: RecommendChoices & { supportLocale?: string },
): RecommendPreferences {
  // Whatever else stands there must not empty the learner's choice.
  const choice =
    (chosen: string[]): Read<string[]> =>
    (value) =>
      Array.isArray(value) ? listOf(required(text))(value) : chosen;
  return record({
    preferredArticleLevel: orElse(required(text), known.preferredArticleLevel),
    preferredArticleLength: orElse(number, known.preferredArticleLength),
    interestTopicSlugs: choice(known.interestTopicSlugs),
    preferredAlbums: choice(known.preferredAlbums),
    preferredArticleStyles: choice(known.preferredArticleStyles),
    articleTitleLocale: orElse(text, known.articleTitleLocale),
    supportLocale: orElse(required(text), known.supportLocale ?? ""),
    availableTopics: listOf(record({ slug: required(text) })),
    availableAlbums: listOf(record({ id: number, name: text, slug: required(text) })),
    availableTitleLocales: listOf(record({ value: required(text), label: text })),
  })(answer);
}

const readTopics: Read<{ topics: LocalizedTopic[] }> = record({
  topics: listOf(record({ slug: required(text), label: text, sortOrder: number })),
});

/** Without a locale, in the one of the request. */
export async function getLocalizedTopics(locale?: string): Promise<LocalizedTopic[]> {
  const params = locale ? { locale } : undefined;
  return readTopics((await directClient.get("/public/home/v1/topics", { params })).data).topics;
}

export function dailyRecommendToCuratedArticle(item: DailyRecommendItem): CuratedArticle {
  const { categoryId, categoryName } = item;
  return {
    id: item.articleId,
    title: item.title,
    originalTitle: item.originalTitle,
    subtitle: item.subtitle,
    sourceName: item.sourceName,
    body: item.body,
    excerpt: item.excerpt,
    languageCode: "en",
    difficultyCode: item.difficultyCode,
    categoryIds: item.categoryIds ?? (categoryId ? [categoryId] : []),
    categoryNames: item.categoryNames ?? (categoryName ? [categoryName] : []),
    categoryId,
    categoryName,
    categorySlug: item.categorySlug,
    style: item.style,
    wordCount: item.wordCount,
    topicTags: item.topicTags,
    isPinned: false,
    publishedAt: "",
  };
}
