import { captureProductEvent } from "@/analytics/session";
import { directClient } from "@/data/http";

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
  articles?: CuratedArticle[];
}

export interface CuratedFeed {
  sections?: CuratedSection[];
}

export interface CategoryPage {
  articles?: CuratedArticle[];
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
  items?: DailyRecommendItem[];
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

export const getCuratedFeed = async (): Promise<CuratedFeed> =>
  (await directClient.get("/front/home/v1/curated/feed")).data;

export async function getCategoryArticles(categoryId: number, page = 1, size = 20): Promise<CategoryPage> {
  const params = { categoryId, page, size };
  return (await directClient.get("/front/home/v1/curated/category/articles", { params })).data;
}

export async function getDailyRecommendFeed(
  days = 14,
  excludeIds: number[] = [],
): Promise<{ days: DailyRecommendDay[] }> {
  const params = excludeIds.length > 0 ? { days, excludeIds: excludeIds.join(",") } : { days };
  const { data } = await directClient.get("/front/home/v1/recommend/feed", { params });
  return { days: listOf(data?.days) };
}

export async function markRecommendRead(articleId: number): Promise<void> {
  await directClient.post("/front/home/v1/recommend/mark-read", { articleId });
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
  data: Partial<Record<keyof RecommendPreferences, unknown>> | null | undefined,
  known: RecommendChoices & { supportLocale?: string },
): RecommendPreferences {
  const answer = data ?? {};
  const slugs = (name: "interestTopicSlugs" | "preferredAlbums" | "preferredArticleStyles") =>
    Array.isArray(answer[name]) ? (answer[name] as string[]) : known[name];
  const { articleTitleLocale } = answer;
  return {
    preferredArticleLevel: textOf(answer.preferredArticleLevel) || known.preferredArticleLevel,
    preferredArticleLength: Number(answer.preferredArticleLength ?? known.preferredArticleLength),
    interestTopicSlugs: slugs("interestTopicSlugs"),
    preferredAlbums: slugs("preferredAlbums"),
    preferredArticleStyles: slugs("preferredArticleStyles"),
    articleTitleLocale:
      typeof articleTitleLocale === "string" ? articleTitleLocale : known.articleTitleLocale,
    supportLocale: textOf(answer.supportLocale) || known.supportLocale || "",
    availableTopics: listOf(answer.availableTopics).map(({ slug }) => ({ slug: textOf(slug) })),
    availableAlbums: listOf(answer.availableAlbums).map(({ id, name, slug }) => ({
      id: Number(id ?? 0),
      name: textOf(name),
      slug: textOf(slug),
    })),
    availableTitleLocales: listOf(answer.availableTitleLocales).map(({ value, label }) => ({
      value: textOf(value),
      label: textOf(label),
    })),
  };
}

/** Without a locale, in the one of the request. */
export async function getLocalizedTopics(locale?: string): Promise<LocalizedTopic[]> {
  const params = locale ? { locale } : undefined;
  const { data } = await directClient.get("/public/home/v1/topics", { params });
  return listOf(data?.topics).map(({ slug, label, sortOrder }) => ({
    slug: textOf(slug),
    label: textOf(label),
    sortOrder: Number(sortOrder ?? 0),
  }));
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

const textOf = (value: unknown): string => String(value ?? "");

// biome-ignore lint/suspicious/noExplicitAny: whatever the server sent; each reader looks at the fields it wants
const listOf = (value: unknown): any[] => (Array.isArray(value) ? value : []);
