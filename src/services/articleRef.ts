/** Names any article: the id of an own one ("42"), "curated-" and the id of one from the feeds ("curated-7"). */
export type ArticleRef = string;

export interface ParsedArticleRef {
  /** 0: no article */
  articleId: number;
  articleKind: "self" | "curated";
}

/** A link to an episode of a show. */
export interface CorpusLink {
  surface: "reading" | "speaking";
  /** of the show */
  slug: string;
  episodeId: string;
}

const CURATED = "curated-";
const READER_LINK = "/articles/";

export const curatedRef = (id: number): ArticleRef => `${CURATED}${id}`;

export function parseArticleRef(ref: unknown): ParsedArticleRef {
  const text = toArticleIdText(ref);
  return text.startsWith(CURATED)
    ? { articleId: toArticleNumber(text.slice(CURATED.length)), articleKind: "curated" }
    : { articleId: toArticleNumber(text), articleKind: "self" };
}

export const toArticleIdText = (ref: unknown): string => String(ref ?? "").trim();

/** For calls that know own articles only; a curated reference gives 0. */
export function toArticleNumber(ref: ArticleRef): number {
  const id = Number(ref);
  return Number.isFinite(id) ? id : 0;
}

/** The article that a link within the app leads to. */
export function parseReaderHref(href: unknown): ArticleRef | undefined {
  const link = toLinkText(href);
  if (!link.startsWith(READER_LINK)) return undefined;
  return decode(link.slice(READER_LINK.length)) || undefined;
}

/** The episode that a link within the app leads to. */
export function parseCorpusHref(href: unknown): CorpusLink | undefined {
  const link = toLinkText(href);
  const surface = (["reading", "speaking"] as const).find((one) => link.startsWith(`/${one}?`));
  if (!surface) return undefined;
  const query = link.slice(link.indexOf("?") + 1);
  const slug = queryParam(query, "show");
  return slug ? { surface, slug, episodeId: queryParam(query, "episode") } : undefined;
}

const toLinkText = (href: unknown) => String(href || "").trim();

/** The first parameter of the name counts, even when it is empty. A plus sign stays one. */
function queryParam(query: string, name: string): string {
  const parameter = query.split("&").find((one) => one.split("=", 1)[0] === name) ?? "";
  return decode(parameter.slice(name.length + 1)).trim();
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return "";
  }
}
