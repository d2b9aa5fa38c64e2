import type { FastifyInstance } from "fastify";
import { tokenizeArticleContent } from "@/features/articles/reading/tokens";
import { asWritten } from "../dictionary/asWritten";
import { definitionOf } from "../dictionary/dictionary";
import { rootsByWord } from "../dictionary/wordInSentence";
import { fields, ok, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { enabledLexicons, inLanguage, MY_WORDS, wordsIn } from "../words/lexiconShelf";
import { knownWords } from "../words/wordShelf";
import type { World } from "../world";

/** Which words of a text the learner studies. */
export function articleWordsArea(app: FastifyInstance, world: World) {
  app.post("/compat/api/vocabulary/article-learning-words", (request) => {
    const account = world.signedIn(request);
    const content = text(fields(request).content);
    const { support_locale } = currentSpace(world, account);
    const roots = rootsByWord(content);
    const tokens = tokenizeArticleContent(content).filter(({ isWord }) => isWord);
    const inText = [...new Set(tokens.map(({ token }) => token.toLowerCase()))];
    /** The app lights up what stands in the text: "ships", when "ship" is learned. */
    const formsOf = (word: string, forms: string[] = []) =>
      inText.filter((token) => token === word || forms.includes(token) || roots.get(token) === word);

    const words = knownWords(world, account)
      .filter(({ status }) => status !== "familiar")
      .map(({ word, forms, status }) => ({ word, forms: formsOf(word, forms), status }))
      .filter(({ forms }) => forms.length > 0)
      .map((entry) => ({
        ...entry,
        word: asWritten(entry.word),
        definition: definitionOf(entry.word, support_locale),
      }));
    const wordbooks = enabledLexicons(world, account)
      .filter(({ lexicon, setting }) => lexicon.id !== MY_WORDS && setting.highlighted)
      .map(({ lexicon, setting }) => ({
        code: lexicon.code,
        name: inLanguage(request, lexicon.name),
        color: setting.colour || lexicon.colour,
        priority: setting.priority,
        hits: wordsIn(world, account, lexicon).flatMap(({ word }) =>
          formsOf(word).map((form) => ({ word: form })),
        ),
      }));
    return ok({ words, total: words.length, wordbooks });
  });
}
