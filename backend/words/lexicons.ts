import type { FastifyInstance } from "fastify";
import { examplesOf } from "../dictionary/examples";
import { drawTasksAnew } from "../progress/tasks";
import { fields, ok, Refusal, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";
import { lexiconToday } from "./lexiconDay";
import {
  changeLexicon,
  coverMarkOf,
  enabledLexicons,
  inLanguage,
  type Lexicon,
  type LexiconSettings,
  lexiconsOf,
  MY_WORDS,
  wordsIn,
} from "./lexiconShelf";
import { pageOf, wordAnswer } from "./wordList";
import { keepWord, ownWords } from "./wordShelf";

const COLOUR = /^#[0-9a-f]{6}$/i;

export function lexiconsArea(app: FastifyInstance, world: World) {
  function findLexicon(account: Account, id: unknown): Lexicon {
    const lexicon = lexiconsOf(world, account).all.find((one) => one.id === Number(id));
    if (!lexicon) throw new Refusal("This wordbook no longer exists.", "这个词书已不存在。", { status: 404 });
    return lexicon;
  }

  app.get("/compat/api/lexicons", (request) => {
    const account = world.signedIn(request);
    const list = lexiconsOf(world, account).all.map((lexicon) => ({
      id: lexicon.id,
      code: lexicon.code,
      name: lexicon.name.english,
      display_name: inLanguage(request, lexicon.name),
      owner_type: lexicon.owner,
      is_system: lexicon.owner === "system",
      default_color: lexicon.colour,
      description: inLanguage(request, lexicon.description),
      word_count: (lexicon.id === MY_WORDS ? ownWords(world, account) : lexicon.words).length,
      cefr_band: lexicon.level,
      cefr_band_override: "",
      base_vocab: lexicon.vocabulary,
      cover_mark: coverMarkOf(request, lexicon),
    }));
    return ok({ list });
  });

  app.get("/compat/api/user/lexicons", (request) => {
    const account = world.signedIn(request);
    const { all, settings } = lexiconsOf(world, account);
    const { daily_review_goal } = currentSpace(world, account);
    const list = settings
      .toSorted((a, b) => a.priority - b.priority)
      .flatMap((setting) => {
        const lexicon = all.find(({ id }) => id === setting.lexiconId);
        if (!lexicon) return [];
        return {
          lexicon_id: lexicon.id,
          code: lexicon.code,
          name: lexicon.name.english,
          display_name: inLanguage(request, lexicon.name),
          color: setting.colour || lexicon.colour,
          enabled: setting.enabled,
          highlight_enabled: setting.highlighted,
          review_enabled: setting.reviewed,
          checkin_enabled: setting.countsForCheckin,
          priority: setting.priority,
          daily_new_word_limit: setting.newWordsADay,
          checkin_target_count: daily_review_goal,
          cover_mark: coverMarkOf(request, lexicon),
        };
      });
    return ok({ list });
  });

  app.post("/compat/api/user/lexicons/update", (request) => {
    const account = world.signedIn(request);
    const { list } = fields(request);
    for (const sent of Array.isArray(list) ? list : []) {
      const { id } = findLexicon(account, sent?.lexicon_id);
      changeLexicon(world, account, id, readChange(sent));
      const goal = count(sent?.checkin_target_count);
      if (id === MY_WORDS && goal) currentSpace(world, account).daily_review_goal = goal;
    }
    drawTasksAnew(world, account);
    return ok();
  });

  app.get("/compat/api/lexicons/:id/words", (request) => {
    const account = world.signedIn(request);
    const lexicon = findLexicon(account, (request.params as { id: string }).id);
    const { support_locale } = currentSpace(world, account);
    const { total, list } = pageOf(wordsIn(world, account, lexicon), request.query);
    return ok({
      total,
      list: list.map((one) => ({
        word_id: one.id,
        ...wordAnswer(one, support_locale),
        meaning_override: "",
        display_tags: [],
      })),
    });
  });

  app.get("/compat/api/lexicons/:id/word/:wordId/examples", (request) => {
    const account = world.signedIn(request);
    const { id, wordId } = request.params as { id: string; wordId: string };
    const found = wordsIn(world, account, findLexicon(account, id)).find((one) => one.id === Number(wordId));
    const { support_locale } = currentSpace(world, account);
    return ok({ examples: found ? examplesOf(found.word, support_locale) : [], display_tags: [] });
  });

  app.post("/compat/api/lexicons/page-match", (request) => {
    const account = world.signedIn(request);
    const { words } = fields(request);
    const asked = Array.isArray(words) ? words.map(text) : [];
    const lexicons = enabledLexicons(world, account).map(({ lexicon }) => ({
      id: lexicon.id,
      held: new Set(wordsIn(world, account, lexicon).map(({ word }) => word)),
    }));
    const matches = asked.map((word) => ({
      word,
      lexicon_ids: lexicons.filter(({ held }) => held.has(word.toLowerCase())).map(({ id }) => id),
    }));
    return ok({ words: matches.filter(({ lexicon_ids }) => lexicon_ids.length > 0) });
  });

  app.delete("/api/front/lexicon/v1/custom/word", (request, reply) => {
    const account = world.signedIn(request);
    const { lexiconId, wordId } = fields(request);
    const lexicon = lexiconsOf(world, account).own.find(({ id }) => id === Number(lexiconId));
    if (!lexicon) {
      throw new Refusal("Only words of your own wordbooks can be removed.", "只能移除自建词书中的单词。");
    }
    lexicon.words = lexicon.words.filter(({ id }) => id !== Number(wordId));
    return reply.status(204).send();
  });

  app.post("/api/front/lexicon/v1/release-new-words", (request) => {
    const account = world.signedIn(request);
    const { lexiconId, count } = fields(request);
    const lexicon = findLexicon(account, lexiconId);
    changeLexicon(world, account, lexicon.id, {});
    const setting = lexiconsOf(world, account).settings.find((one) => one.lexiconId === lexicon.id);
    if (!setting) throw new Error("A lexicon has lost its settings.");
    const before = lexiconToday(world, account, lexicon, setting);
    const requested = Number(count) > 0 ? Number(count) : setting.newWordsADay;
    const words = before.waiting.slice(0, Math.min(requested, before.left));
    for (const { word } of words) {
      keepWord(world, account, word, "learning", { released: { lexiconId: lexicon.id, day: before.day } });
    }
    const remainingCap = before.left - words.length;
    return {
      requestedCount: requested,
      releasedCount: words.length,
      dailyReleaseCap: setting.newWordsADay,
      todayReleasedTotal: before.released.length + words.length,
      remainingCap,
      capReached: remainingCap === 0,
      unreleasedCount: before.waiting.length - words.length,
      words: words.map(({ id, word }) => ({ wordId: id, word })),
    };
  });
}

const count = (value: unknown) => (Number.isInteger(value) && Number(value) >= 0 ? Number(value) : undefined);

/** Only the fields that were sent change. */
function readChange(sent: Record<string, unknown>): Partial<LexiconSettings> {
  const flag = (value: unknown) => (typeof value === "boolean" ? value : undefined);
  const change: Partial<LexiconSettings> = {
    enabled: flag(sent.enabled),
    highlighted: flag(sent.highlight_enabled),
    reviewed: flag(sent.review_enabled),
    countsForCheckin: flag(sent.checkin_enabled),
    priority: count(sent.priority),
    newWordsADay: count(sent.daily_new_word_limit),
    colour: COLOUR.test(text(sent.color_override)) ? text(sent.color_override) : undefined,
  };
  return Object.fromEntries(Object.entries(change).filter(([, value]) => value !== undefined));
}
