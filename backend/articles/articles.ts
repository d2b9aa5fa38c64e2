import type { FastifyInstance, FastifyRequest } from "fastify";
import { actOnce } from "../actOnce";
import { dayOf } from "../days";
import { type Article, countWords, excerptOf } from "../library";
import { earn } from "../progress/day";
import { fields, ok, Refusal, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";
import { curatedRef, findArticle, lookUpArticle, type OwnArticle, ownArticle, shelfOf } from "./articleShelf";
import { cover, headline } from "./articleView";
import { finishArticle } from "./finishArticle";

/** Of a title that is taken from the text, when none was written. */
const TITLE_LENGTH = 40;
/** The share from which on an article counts as listened to. */
const HEARD = 0.8;

export function articlesArea(app: FastifyInstance, world: World) {
  function summary(request: FastifyRequest, account: Account, article: OwnArticle | Article) {
    const shared = {
      excerpt: excerptOf(article.content),
      word_count: countWords(article.content),
    };
    if ("source" in article) {
      const { id, title, source, createdAt } = article;
      const fromLater = source === "read_later";
      return { ...shared, id, title, kind: "self", source, from_later: fromLater, created_at: createdAt };
    }
    const { coverKind, coverEmoji, coverImageUrl, coverPalette } = cover(request, article);
    return {
      ...shared,
      id: curatedRef(article),
      title: headline(world, account, article).title,
      kind: "curated",
      created_at: `${article.published}T00:00:00Z`,
      cover_kind: coverKind,
      cover_emoji: coverEmoji,
      cover_image_url: coverImageUrl,
      cover_palette: coverPalette,
    };
  }

  /** The articles of one list, the latest first. */
  function listed(account: Account, type: string): (OwnArticle | Article)[] {
    const { own, collected, readAt } = shelfOf(account);
    if (type === "collect" || type === "read") {
      const finished = Object.keys(readAt).sort((a, b) => (readAt[a] ?? "").localeCompare(readAt[b] ?? ""));
      const refs = type === "read" ? finished : collected;
      return refs.toReversed().flatMap((ref) => lookUpArticle(account, ref) ?? []);
    }
    const sources: Record<string, string> = { pasted: "manual", ai: "ai", later: "read_later" };
    return own.filter(({ source }) => type === "all" || source === sources[type]).toReversed();
  }

  app.get("/compat/api/article/list", (request) => {
    const account = world.signedIn(request);
    const { type = "all", offset = 0, limit = 20 } = request.query as Record<string, string>;
    const all = listed(account, type);
    const page = all.slice(Number(offset), Number(offset) + Number(limit));
    return ok({ list: page.map((article) => summary(request, account, article)), total: all.length });
  });

  app.post("/compat/api/article/add", (request) => {
    const account = world.signedIn(request);
    return actOnce(request, account, () => {
      const { title, content, source } = fields(request);
      const article = {
        id: world.nextId(),
        ...written(title, content),
        source: source === "ai" ? "ai" : "manual",
        createdAt: new Date(world.now()).toISOString(),
      };
      shelfOf(account).own.push(article);
      return ok(summary(request, account, article));
    });
  });

  app.post("/compat/api/article/update", (request) => {
    const article = ownArticle(world.signedIn(request), fields(request).id);
    const { title, content } = fields(request);
    const changed = written(title, content);
    if (changed.content !== article.content) delete article.chinese;
    Object.assign(article, changed);
    return ok();
  });

  app.post("/compat/api/article/del", (request) => {
    const account = world.signedIn(request);
    const shelf = shelfOf(account);
    const { id } = ownArticle(account, fields(request).id);
    shelf.own = shelf.own.filter((one) => one.id !== id);
    shelf.collected = shelf.collected.filter((ref) => ref !== String(id));
    delete shelf.readAt[id];
    return ok();
  });

  app.post("/compat/api/article/read", (request) => {
    const account = world.signedIn(request);
    const { id } = ownArticle(account, fields(request).id);
    finishArticle(world, account, String(id));
    return ok();
  });

  app.get("/compat/api/article/reader/:ref", (request) => {
    const account = world.signedIn(request);
    const { ref } = request.params as { ref: string };
    const article = findArticle(account, ref);
    const { support_locale } = currentSpace(world, account);
    const hasChinese = !!article.chinese && support_locale.startsWith("zh");
    const { title, originalTitle } =
      "source" in article ? { title: article.title, originalTitle: "" } : headline(world, account, article);
    return ok({
      id: ref,
      title,
      original_title: originalTitle,
      content: article.content,
      read_at: shelfOf(account).readAt[ref] ?? null,
      translation_available: hasChinese,
      translation_locale: hasChinese ? support_locale : "",
      body_translation: hasChinese ? article.chinese : "",
    });
  });

  app.get("/compat/api/article/collected-ids", (request) => {
    const account = world.signedIn(request);
    return ok({ ids: shelfOf(account).collected.filter((ref) => lookUpArticle(account, ref)) });
  });

  function favourite(request: FastifyRequest, isFavourite: boolean) {
    const account = world.signedIn(request);
    const ref = refOf(fields(request));
    if (isFavourite) findArticle(account, ref);
    const shelf = shelfOf(account);
    shelf.collected = shelf.collected.filter((one) => one !== ref).concat(isFavourite ? ref : []);
    return ok();
  }
  app.post("/compat/api/article/collect", (request) => favourite(request, true));
  app.post("/compat/api/article/uncollect", (request) => favourite(request, false));

  app.post("/api/front/article/v1/listen", (request) => {
    const account = world.signedIn(request);
    const { coveredRatio, durationSeconds } = fields(request);
    const ref = refOf(fields(request));
    findArticle(account, ref);
    shelfOf(account).listened.push({
      ref,
      at: new Date(world.now()).toISOString(),
      coveredRatio: Number(coveredRatio),
      durationSeconds: Number(durationSeconds),
    });
    if (Number(coveredRatio) >= HEARD) {
      earn(world, account, "gam_article_listen_done", { of: `${ref} ${dayOf(account, world.now())}` });
    }
    return {};
  });
}

const refOf = ({ id, kind }: Record<string, unknown>) =>
  kind === "curated" ? curatedRef({ id: Number(id) }) : String(id);

function written(title: unknown, content: unknown) {
  if (!text(content)) throw new Refusal("The article has no text.", "文章没有内容。");
  const body = String(content);
  return { title: text(title) || excerptOf(body, TITLE_LENGTH), content: body };
}
