/*
 * Keeps an account's settings and answers them over HTTP. A patch is checked in full against one
 * table of names before anything is written, and is then divided: languages and level go to the
 * current learning space, the daily goal and the feedback probability to both places, the rest to
 * the account's own record. The answer joins the two sides again into one snake_case record and
 * adds what is derived from them, such as the resolved task intensity. Reading and writing give
 * the same record.
 */
import type { FastifyInstance } from "fastify";
import { normalizeAppLocale } from "../../src/i18n/locales";
import { goalOf } from "../assessment/goal";
import { LEVELS } from "../library";
import { fields, ok, Refusal } from "../replies";
import { type Account, part, type World } from "../world";
import { currentSpace, openSpace, spaceIds, spacesOf } from "./learningSpaces";

const ACCEPTED_LEVELS = ["", "not_set", ...LEVELS];
/**
 * Two or three lowercase letters, then any number of hyphenated parts of 2 to 8 letters or digits.
 * "en" and "zh-CN" pass, "EN" and "en_US" do not.
 */
const localeTag = (value: unknown) =>
  typeof value === "string" && /^[a-z]{2,3}(-[A-Za-z0-9]{2,8})*$/.test(value);
const oneOf = (values: string[]) => (value: unknown) => typeof value === "string" && values.includes(value);
const flag = (value: unknown) => typeof value === "boolean";

/** What the app may write, each with the check of its value. */
const WRITABLE: Record<string, (value: unknown) => boolean> = {
  autoAddOnArticleClick: flag,
  highlightMasteredWordsInReading: flag,
  autoTranslation: flag,
  autoAddWords: flag,
  autoHighlightWords: flag,
  showExampleSentenceTranslationInWordbook: flag,
  showExampleSentenceTranslationInReview: flag,
  reviewFrontCard: oneOf(["word", "example"]),
  reviewAutoPlay: flag,
  reviewSetupSeen: flag,
  learningSpaceOnboardingCompleted: flag,
  guideStatus: oneOf(["pending", "done", "skipped"]),
  orvoFeedbackProbability: (value) => typeof value === "number" && value >= 0 && value <= 1,
  dailyReviewGoal: (value) => Number.isInteger(value) && Number(value) > 0,
  taskIntensity: oneOf(["", "light", "standard", "intense"]),
  theme: oneOf(["light", "dark", "system"]),
  englishLevel: oneOf(ACCEPTED_LEVELS),
  proficiencyLevel: oneOf(ACCEPTED_LEVELS),
  nativeLocale: localeTag,
  uiLocale: localeTag,
  defaultSupportLocale: localeTag,
  supportLocale: localeTag,
  learningLanguage: localeTag,
};

/**
 * No locale is among these, so uiLocale is undefined until a write or the first GET fills it in.
 */
const STARTING = {
  autoAddOnArticleClick: false,
  highlightMasteredWordsInReading: false,
  autoTranslation: false,
  autoAddWords: false,
  autoHighlightWords: false,
  showExampleSentenceTranslationInWordbook: true,
  showExampleSentenceTranslationInReview: true,
  reviewFrontCard: "example",
  reviewAutoPlay: true,
  reviewSetupSeen: false,
  learningSpaceOnboardingCompleted: false,
  guideStatus: "pending",
  taskIntensity: "",
  theme: "system",
};

/** The account's choices, as they were written. */
export function settingsOf(account: Account): Record<string, unknown> {
  // The spread gives each account an object of its own. changeSettings writes into it in place,
  // which would otherwise alter the starting values for everybody.
  return part(account, "settings", () => ({ ...STARTING }));
}

/** Minutes a week. */
const SOME_TIME = 180;
const MUCH_TIME = 480;

export type TaskIntensity = "light" | "standard" | "intense";

/** How much a day asks for: what was chosen, else what suits the time that the learner has. */
export function taskIntensity(account: Account): TaskIntensity {
  const chosen = settingsOf(account).taskIntensity;
  // The starting value "" is falsy and means that nothing was chosen, so the weekly time decides
  // below.
  if (chosen) return chosen as TaskIntensity;
  const { weeklyMinutes } = goalOf(account);
  // 480 minutes or more are intense, 180 to 479 standard, 1 to 179 light. Zero minutes give
  // standard, not light, which is why the next line asks for more than 0.
  if (weeklyMinutes >= MUCH_TIME) return "intense";
  return weeklyMinutes > 0 && weeklyMinutes < SOME_TIME ? "light" : "standard";
}

export function changeSettings(world: World, account: Account, patch: Record<string, unknown>) {
  // The whole patch is checked before the first write, so one refused value leaves the account and
  // its space as they were.
  for (const [name, value] of Object.entries(patch)) {
    if (!WRITABLE[name]?.(value)) {
      throw new Refusal(`The setting "${name}" cannot be saved like this.`, `设置“${name}”无法保存。`);
    }
  }
  // What belongs to the space alone is taken out here, so that no second copy of it lands in the
  // account's own record at the end.
  const { supportLocale, learningLanguage, proficiencyLevel, englishLevel, ...own } = patch;
  const { dailyReviewGoal, orvoFeedbackProbability } = own;
  // Languages come first because they may lead to another space. The space is read only after
  // that, so a level or goal from the same patch lands in the one that is current by then.
  if (learningLanguage !== undefined || supportLocale !== undefined) {
    followLanguages(world, account, learningLanguage as string, supportLocale as string);
  }
  const space = currentSpace(world, account);
  const level = proficiencyLevel ?? englishLevel;
  // "not_set" and "" are both kept as "". Where both level names are sent, proficiencyLevel wins.
  if (level !== undefined) followLevel(space, level === "not_set" ? "" : String(level));
  if (dailyReviewGoal !== undefined) space.daily_review_goal = Number(dailyReviewGoal);
  if (orvoFeedbackProbability !== undefined)
    space.orvo_feedback_probability = Number(orvoFeedbackProbability);
  Object.assign(settingsOf(account), own);
}

/** Articles were wished for at the level before. */
function followLevel(space: ReturnType<typeof currentSpace>, level: string) {
  // The comparison has to come before the assignment below. Sending the same level again keeps the
  // preferred article level.
  if (level !== space.proficiency_level) space.preferred_article_level = "";
  space.proficiency_level = level;
}

/** The current space keeps its words when it is only explained in another language from now on. */
function followLanguages(world: World, account: Account, language?: string, locale?: string) {
  const space = currentSpace(world, account);
  // A patch may name only one of the two; the other half of the pair comes from the current space.
  const wanted = { language: language ?? space.learning_language, locale: locale ?? space.support_locale };
  const taken = spacesOf(world, account).spaces.some(
    (one) => one.learning_language === wanted.language && one.support_locale === wanted.locale,
  );
  // With a current space of en explained in zh, a change to ja relabels that space, unless a space
  // for en and ja exists already: then that one is opened. Another learning language leads to
  // openSpace in either case.
  if (!taken && wanted.language === space.learning_language) space.support_locale = wanted.locale;
  else openSpace(world, account, wanted.language, wanted.locale);
}

/** The whole record, with what follows from the choices. */
function settingsRecord(world: World, account: Account) {
  const settings = settingsOf(account);
  const space = currentSpace(world, account);
  // Later entries win over earlier ones. The account's copies of the daily goal and the
  // probability are therefore replaced by those of the current space, which can differ after a
  // change of space.
  return {
    ...Object.fromEntries(Object.entries(settings).map(([name, value]) => [snakeCase(name), value])),
    resolved_task_intensity: taskIntensity(account),
    daily_review_goal: space.daily_review_goal,
    orvo_feedback_probability: space.orvo_feedback_probability,
    english_level: space.proficiency_level,
    proficiency_level: space.proficiency_level,
    learning_language: space.learning_language,
    support_locale: space.support_locale,
    effective_support_locale: space.support_locale,
    effective_ui_locale: settings.uiLocale,
    current_learning_space_id: space.id,
    current_learning_space: space,
    ...spaceIds(world, account),
  };
}

export function settingsArea(app: FastifyInstance, world: World) {
  const answer = (account: Account) => ok({ settings: settingsRecord(world, account) });

  app.get("/compat/api/v1/user/settings", (request) => {
    const account = world.signedIn(request);
    // Until a language is chosen, the device's own counts.
    settingsOf(account).uiLocale ??= normalizeAppLocale(String(request.headers["x-user-locale"])) ?? "en";
    return answer(account);
  });

  app.put("/compat/api/v1/user/settings", (request) => {
    const account = world.signedIn(request);
    changeSettings(world, account, fields(request));
    return answer(account);
  });
}

function snakeCase(name: string) {
  // uiLocale becomes ui_locale. Each capital gets an underscore, so an abbreviation in capitals
  // would be torn into single letters.
  return name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
}
