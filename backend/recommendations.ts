import type { FeedPreferences } from "./feedPreferences";
import { type Article, LEVELS } from "./library";

export const DAY = 24 * 60 * 60 * 1000;
/** No article comes twice within this many days. */
export const MEMORY_DAYS = 14;
/** After a change of preferences so many days are chosen anew. */
const RENEWED_DAYS = 3;
const ARTICLES_A_DAY = 2;

/** The articles of a day, by their ids: "2025-05-12" → [7, 31]. */
export type Recommended = Record<string, number[]>;

/** Days are counted in UTC, as the app does. */
export const dayName = (time: number) => new Date(time).toISOString().slice(0, 10);

export const lastDays = (now: number, count: number) =>
  Array.from({ length: count }, (_, ago) => dayName(now - ago * DAY));

/** How far an article is from what the learner wants; the best has the least. */
function distance(article: Article, preferences: FeedPreferences): number {
  const { preferredArticleLevel, preferredArticleLength, interestTopicSlugs } = preferences;
  const levels = Math.abs(LEVELS.indexOf(article.level) - LEVELS.indexOf(preferredArticleLevel));
  const words = preferredArticleLength && Math.abs(article.wordCount - preferredArticleLength);
  const wishes = [
    article.topics.some((topic) => interestTopicSlugs.includes(topic)),
    preferences.preferredAlbums.includes(article.album),
    preferences.preferredArticleStyles.includes(article.style),
  ];
  return levels * 3 + words / 80 - wishes.filter(Boolean).length * 4;
}

export function bestFirst(articles: Article[], preferences: FeedPreferences): Article[] {
  return articles.toSorted(
    (a, b) => distance(a, preferences) - distance(b, preferences) || b.published.localeCompare(a.published),
  );
}

/** Chooses the articles of each day that has none yet, the latest day first. */
export function fillDays(
  recommended: Recommended,
  { articles, preferences, now }: { articles: Article[]; preferences: FeedPreferences; now: number },
) {
  const best = bestFirst(articles, preferences);
  const days = lastDays(now, MEMORY_DAYS);
  for (const day of days) {
    if (recommended[day]) continue;
    const taken = days.flatMap((one) => recommended[one] ?? []);
    const fresh = best.filter(({ id }) => !taken.includes(id));
    recommended[day] = fresh.slice(0, ARTICLES_A_DAY).map(({ id }) => id);
  }
}

export function forgetLatestDays(recommended: Recommended, now: number) {
  for (const day of lastDays(now, RENEWED_DAYS)) delete recommended[day];
}
