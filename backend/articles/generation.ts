import { setTimeout as wait } from "node:timers/promises";
import type { FastifyInstance } from "fastify";
import { dayOf } from "../days";
import { define } from "../dictionary/dictionary";
import { countWords, LEVELS, randomArticles } from "../library";
import { triedFeatures } from "../progress/tasks";
import { rememberTranslation } from "../reading/translations";
import { fields, ok, Refusal, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";
import { shelfOf } from "./articleShelf";
import { type ArticleWish, writeArticle } from "./articleWriter";

/** Offered to learners who have no words of their own yet; the app wants exactly ten. */
const SUGGESTED_WORDS = [
  "lantern",
  "harbour",
  "whisper",
  "journey",
  "curious",
  "patience",
  "puzzle",
  "courage",
  "shadow",
  "promise",
];
const MOST_WORDS = 20;
/** Writing takes its time, longer texts more of it. */
const SHORTEST_WAIT = 3000;
const LONGEST_WAIT = 8000;
const WAIT_PER_WORD = 12;

/** The next article is put in another way. */
export function writeFor(account: Account, wish: ArticleWish) {
  const article = writeArticle(wish, { turn: shelfOf(account).own.length, define });
  rememberTranslation(account, article);
  return article;
}

/** A finished text that the learner does not have yet, as near to the level as there is one. */
export function anyArticle(world: World, account: Account) {
  const { preferred_article_level, proficiency_level } = currentSpace(world, account);
  const level = LEVELS.indexOf(preferred_article_level || proficiency_level || "b1");
  const known = shelfOf(account).own.map(({ title }) => title);
  const off = (one: { level: string }) => Math.abs(LEVELS.indexOf(one.level) - level);
  const [nearest] = randomArticles()
    .filter(({ title }) => !known.includes(title))
    .sort((one, other) => off(one) - off(other));
  return nearest;
}

export function generationArea(app: FastifyInstance, world: World) {
  app.post("/compat/api/article/generate", async (request) => {
    const account = world.signedIn(request);
    const asked = fields(request);
    const words = (Array.isArray(asked.words) ? asked.words : []).map(text).filter(Boolean);
    if (words.length === 0 && !asked.random) {
      throw new Refusal("Choose at least one word.", "请至少选择一个单词。");
    }
    const wish = {
      words: words.length > 0 ? words.slice(0, MOST_WORDS) : SUGGESTED_WORDS.slice(0, 5),
      targetLength: Number(asked.targetLength) || 0,
      topic: text(asked.topic),
      style: text(asked.style),
    };
    const { title, content } = (words.length === 0 && anyArticle(world, account)) || writeFor(account, wish);

    const space = currentSpace(world, account);
    const level = text(asked.proficiencyLevel);
    if (LEVELS.includes(level)) space.preferred_article_level = level;
    if (wish.targetLength || asked.targetLengthAuto) space.preferred_article_length = wish.targetLength;

    await wait(Math.min(LONGEST_WAIT, SHORTEST_WAIT + countWords(content) * WAIT_PER_WORD));
    triedFeatures(account).articles_generate_words = dayOf(account, world.now());
    return ok({ title, content });
  });

  app.get("/api/front/home/v1/content/config", (request) => {
    world.signedIn(request);
    return { fallbackWords: SUGGESTED_WORDS };
  });
}
