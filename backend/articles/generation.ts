import { setTimeout as wait } from "node:timers/promises";
import type { FastifyInstance } from "fastify";
import { dayOf } from "../days";
import { asWritten } from "../dictionary/asWritten";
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
const WORDS_TO_USE = 5;
/** Writing takes its time, longer texts more of it. */
const SHORTEST_WAIT = 3000;
const LONGEST_WAIT = 8000;
const WAIT_PER_WORD = 12;

/** The next article is put in another way, and without a wish it is about other words. */
export function writeFor(account: Account, wish: ArticleWish) {
  const turn = shelfOf(account).own.length;
  const words = wish.words.length > 0 ? wish.words : someOf(SUGGESTED_WORDS, turn);
  const article = writeArticle({ ...wish, words: words.map(asWritten) }, { turn, define });
  rememberTranslation(account, article);
  return article;
}

/** Five of the words, and others the next time. */
export function someOf(words: string[], turn: number): string[] {
  const start = (turn * WORDS_TO_USE) % Math.max(1, words.length);
  return [...words.slice(start), ...words.slice(0, start)].slice(0, WORDS_TO_USE);
}

/** The level at which articles are written for the learner. */
function readingLevel(world: World, account: Account): string {
  const { preferred_article_level, proficiency_level } = currentSpace(world, account);
  return preferred_article_level || proficiency_level || "b1";
}

/** A finished text that the learner does not have yet, at their level or next to it. */
export function anyArticle(world: World, account: Account) {
  const level = LEVELS.indexOf(readingLevel(world, account));
  const known = shelfOf(account).own.map(({ title }) => title);
  const off = (one: { level: string }) => Math.abs(LEVELS.indexOf(one.level) - level);
  const [nearest] = randomArticles()
    .filter((one) => !known.includes(one.title) && off(one) <= 1)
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
      words: words.slice(0, MOST_WORDS),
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
