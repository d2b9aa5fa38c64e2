import type { FastifyInstance, FastifyRequest } from "fastify";
import { actOnce } from "../actOnce";
import { lookUpArticle } from "../articles/articleShelf";
import { dayOf } from "../days";
import { asWritten } from "../dictionary/asWritten";
import { explain } from "../dictionary/dictionary";
import { paragraphsOf } from "../library";
import { winHidden } from "../progress/badges";
import { earn } from "../progress/day";
import { translate } from "../reading/translations";
import { fields, ok, Refusal, record, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { chineseOfLine } from "../shows/corpus";
import { speak, speechUrl } from "../voice/speech";
import { type Account, part, type World } from "../world";
import { addEncounter, readEncounter } from "./encounters";
import { MY_WORDS } from "./lexiconShelf";
import { findKnown, forgetWord, keepWord, ownWords, type Status } from "./wordShelf";

const STATUSES = ["learning", "mastered", "familiar"];

export function wordsArea(app: FastifyInstance, world: World) {
  const readsChinese = (account: Account) => currentSpace(world, account).support_locale.startsWith("zh");

  app.post("/compat/api/word/translate/enhanced", async (request) => {
    const account = world.signedIn(request);
    const { word, context, article_id, encounter } = fields(request);
    const sentence = text(context);
    const { articleKind, articleId } = record(encounter);
    const chinese =
      articleKind === "reading"
        ? chineseOfLine(articleId, sentence)
        : chineseBeside(account, text(article_id), sentence);
    const found = explain(text(word), { sentence, chinese });
    if (!found) return ok({ word, translate: "", definition: "", context_meaning: "", is_word: false });

    if (found.word === "treasure") winHidden(world, account, "hidden-treasure");
    const inChinese = readsChinese(account) && found.meanings.chinese !== "";
    if (articleKind === "reading") linesOfShows(account)[`${articleId} ${found.word}`] = sentence;
    const { meanings, here, isClear } = found;
    const spoken = await speak(world, text(word), "en").catch(() => undefined);
    return ok({
      word: asWritten(found.word),
      translate: inChinese ? section("基本释义", meanings.chinese) : section("Meaning", meanings.english),
      definition: section("Meaning", meanings.english),
      context_meaning: inChinese
        ? section("语境释义", isClear ? `${here.chinese}\n${here.english}`.trim() : here.chinese)
        : section("In this sentence", here.english),
      is_word: true,
      audio_url: spoken ? speechUrl(request, spoken) : "",
      audio_cache_key: spoken?.cacheKey ?? "",
    });
  });

  function add(request: FastifyRequest, account: Account) {
    const { words, status, encounters, lexicon_id } = fields(request);
    if (!Array.isArray(words) || !STATUSES.includes(String(status))) {
      throw new Refusal("This word cannot be saved like this.", "无法这样保存单词。");
    }
    const lexiconId = Number(lexicon_id ?? MY_WORDS);
    const released = lexiconId === MY_WORDS ? undefined : { lexiconId, day: dayOf(account, world.now()) };
    const met = (Array.isArray(encounters) ? encounters : []).map((one) => {
      const { word, context, articleId } = record(one);
      const line = text(context) || linesOfShows(account)[`${articleId} ${word}`];
      return readEncounter({ ...record(one), context: line }, world.now());
    });
    words.map(text).forEach((word, index) => {
      const encounter = met[index];
      const sentence = encounter?.context;
      const kept = keepWord(world, account, word, status as Status, { sentence, released });
      if (kept && encounter) addEncounter(kept.encounters, encounter);
      if (kept && status === "learning") earn(world, account, "gam_word_marked", { of: kept.word });
    });
    return ok();
  }
  for (const path of ["/compat/api/word/add", "/compat/api/word/add/enhanced"]) {
    app.post(path, (request) => {
      const account = world.signedIn(request);
      return actOnce(request, account, () => add(request, account));
    });
  }

  app.post("/compat/api/word/del", (request) => {
    forgetWord(world, world.signedIn(request), text(fields(request).word));
    return ok();
  });

  app.post("/compat/api/word/batch-query", (request) => {
    const known = ownWords(world, world.signedIn(request));
    const { words } = fields(request);
    const asked = Array.isArray(words) ? words.map(text) : [];
    const found = asked.map((word) => ({ word, status: findKnown(known, word)?.status ?? "" }));
    return ok({
      words: found,
      totalQueried: found.length,
      totalFound: found.filter(({ status }) => status).length,
    });
  });
}

/** Where a word of a show was looked up last: whoever adds it from its card does not say so again. */
const linesOfShows = (account: Account) => part<Record<string, string>>(account, "linesOfShows", () => ({}));

const section = (title: string, body: string) => `===${title}===\n${body}`;

/** The paragraph of an article that a sentence stands in, in Chinese, where somebody has written it. */
function chineseBeside(account: Account, ref: string, sentence: string): string {
  const article = sentence ? lookUpArticle(account, ref) : undefined;
  if (!article) return "";
  if ("chineseTitle" in article && article.title === sentence) return article.chineseTitle;
  const oneLine = (paragraph: string) => paragraph.replace(/\s+/g, " ");
  const paragraph = paragraphsOf(article.content).find((one) => oneLine(one).includes(sentence));
  return (paragraph && translate(account, paragraph)) ?? "";
}
