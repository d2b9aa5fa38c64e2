import type { FastifyRequest } from "fastify";
import { type Article, coverPicture } from "../library";
import { origin } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";
import { preferencesOf } from "./feedPreferences";

/** The headline in the language the learner wants headlines in, with the original beside it when that differs. */
export function headline(world: World, account: Account, { title, chineseTitle }: Article) {
  const locale =
    preferencesOf(world, account).articleTitleLocale || currentSpace(world, account).support_locale;
  return locale.startsWith("zh")
    ? { title: chineseTitle, originalTitle: title }
    : { title, originalTitle: "" };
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
