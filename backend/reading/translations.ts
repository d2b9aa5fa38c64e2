import type { FastifyInstance } from "fastify";
import { findArticle } from "../articles/articleShelf";
import { allArticles, once, paragraphsOf, randomArticles } from "../library";
import { Refusal } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { type Account, part, type World } from "../world";

interface TranslatedText {
  content: string;
  chinese: string;
}

const pairs = ({ content, chinese }: TranslatedText): [string, string][] => {
  const translated = paragraphsOf(chinese);
  return paragraphsOf(content).map((paragraph, index) => [paragraph, translated[index] ?? ""]);
};

const inLibrary = once(() => new Map([...allArticles(), ...randomArticles()].flatMap(pairs)));

/** What was written for one account alone, each paragraph with its Chinese. */
const writtenFor = (account: Account) => part<Record<string, string>>(account, "translations", () => ({}));

export function rememberTranslation(account: Account, article: TranslatedText) {
  Object.assign(writtenFor(account), Object.fromEntries(pairs(article)));
}

/**
 * Nothing here translates by itself: a text is known in Chinese when somebody wrote each of its paragraphs in both
 * languages.
 */
export function translate(account: Account, content: string): string | undefined {
  const paragraphs = paragraphsOf(content.trim()).map(
    (paragraph) => inLibrary().get(paragraph) ?? writtenFor(account)[paragraph],
  );
  return paragraphs.every(Boolean) ? paragraphs.join("\n\n") : undefined;
}

export function translationsArea(app: FastifyInstance, world: World) {
  app.post("/api/front/article/v1/reader/:ref/translation", (request) => {
    const account = world.signedIn(request);
    const { ref } = request.params as { ref: string };
    const article = findArticle(account, ref);
    const { support_locale: translationLocale } = currentSpace(world, account);
    if (!translationLocale.startsWith("zh")) {
      throw new Refusal("Articles are only translated into Chinese.", "文章只能翻译成中文。", {
        status: 422,
      });
    }
    article.chinese ??= translate(account, article.content);
    if (!article.chinese) {
      throw new Refusal(
        "This server has no translator for texts of your own.",
        "此服务器无法翻译你自己的文章。",
        { status: 422 },
      );
    }
    return {
      translationAvailable: true,
      bodyTranslation: article.chinese,
      translationLocale,
    };
  });
}
