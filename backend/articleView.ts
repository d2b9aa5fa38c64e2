import type { FastifyRequest } from "fastify";
import { preferencesOf } from "./feedPreferences";
import { currentSpace } from "./learningSpaces";
import { type Article, coverPicture } from "./library";
import { origin } from "./replies";
import type { Account, World } from "./world";

/** The headline in the language the learner wants headlines in, with the original beside it when that differs. */
export function headline(world: World, account: Account, { title, chineseTitle }: Article) {
  const locale =
    preferencesOf(world, account).articleTitleLocale || currentSpace(world, account).support_locale;
  return locale === "zh-CN" ? { title: chineseTitle, originalTitle: title } : { title, originalTitle: "" };
}

export function cover(request: FastifyRequest, article: Article) {
  const picture = coverPicture(article);
  return {
    coverKind: picture ? "image" : "emoji",
    coverEmoji: article.emoji,
    coverImageUrl: picture ? `${origin(request)}/covers/${article.picture}.svg` : "",
    coverPalette: article.palette,
  };
}
