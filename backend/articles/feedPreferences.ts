import { LEVELS } from "../library";
import { currentSpace } from "../settings/learningSpaces";
import { type Account, part, type World } from "../world";

/** What the learner wants to be offered. */
export interface FeedPreferences {
  preferredArticleLevel: string;
  /** in words; 0: any */
  preferredArticleLength: number;
  interestTopicSlugs: string[];
  preferredAlbums: string[];
  preferredArticleStyles: string[];
  /** "" follows the language of explanations, "original" is that of the article */
  articleTitleLocale: string;
}

interface KeptPreferences extends FeedPreferences {
  /** The learner's own level when they chose one for articles: the choice holds until that changes. */
  chosenAt?: string;
}

const keptOf = (account: Account) =>
  part<KeptPreferences>(account, "feedPreferences", () => ({
    preferredArticleLevel: "",
    preferredArticleLength: 0,
    interestTopicSlugs: [],
    preferredAlbums: [],
    preferredArticleStyles: [],
    articleTitleLocale: "",
  }));

const ownLevel = (world: World, account: Account) => currentSpace(world, account).proficiency_level || "b1";

export function preferencesOf(world: World, account: Account): FeedPreferences {
  const { chosenAt, ...preferences } = keptOf(account);
  const own = ownLevel(world, account);
  return chosenAt === own ? preferences : { ...preferences, preferredArticleLevel: own };
}

/** What is not understood stays as it was. */
export function changePreferences(world: World, account: Account, patch: Record<string, unknown>) {
  const preferences = keptOf(account);
  const level = String(patch.preferredArticleLevel).toLowerCase();
  const length = Number(patch.preferredArticleLength);
  if (LEVELS.includes(level)) {
    preferences.preferredArticleLevel = level;
    preferences.chosenAt = ownLevel(world, account);
  }
  if (length >= 0) preferences.preferredArticleLength = length;
  if (typeof patch.articleTitleLocale === "string") preferences.articleTitleLocale = patch.articleTitleLocale;
  for (const list of ["interestTopicSlugs", "preferredAlbums", "preferredArticleStyles"] as const) {
    const wanted = patch[list];
    if (Array.isArray(wanted)) preferences[list] = wanted.map(String);
  }
}
