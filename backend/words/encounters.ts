import { curatedRef } from "../articles/articleShelf";
import { text } from "../replies";
import { lookUpEpisode } from "../shows/corpus";

/** Where a learner met a word. */
export interface Encounter {
  context: string;
  contextMeaning: string;
  title: string;
  url: string;
  domain: string;
  /** "/articles/curated-7" or "/reading?show=night-bus-19&episode=101", for what can be read in the app */
  href: string;
  at: string;
  count: number;
  /** in the dictionary, and not in a text */
  isLookup?: boolean;
}

export function readEncounter(sent: unknown, now: number): Encounter {
  const { context, context_meaning, title, url, domain, articleId, articleKind } = Object(sent);
  return {
    context: text(context),
    contextMeaning: text(context_meaning),
    title: text(title),
    url: text(url),
    domain: text(domain),
    href: hrefOf(articleKind, articleId),
    at: new Date(now).toISOString(),
    count: 1,
  };
}

function hrefOf(kind: unknown, id: unknown): string {
  if (kind === "reading") {
    const { show, episode } = lookUpEpisode(id) ?? {};
    return show && episode ? `/reading?show=${show.slug}&episode=${episode.id}` : "";
  }
  if (!(Number(id) > 0)) return "";
  return `/articles/${kind === "curated" ? curatedRef({ id: Number(id) }) : id}`;
}

/** The same sentence again is one encounter more of the same kind. The latest comes last. */
export function addEncounter(encounters: Encounter[], met: Encounter) {
  const place = encounters.findIndex(({ href, context }) => href === met.href && context === met.context);
  const [before] = place < 0 ? [] : encounters.splice(place, 1);
  encounters.push({ ...met, count: (before?.count ?? 0) + 1 });
}

export const encounterAnswer = (met: Encounter) => ({
  context: met.context,
  context_meaning: met.contextMeaning,
  title: met.title,
  source_kind: met.isLookup ? "dictionary" : met.href || met.domain === "mobile" ? "" : "external",
  source_href: met.href,
  domain: met.domain,
  origin_url: "",
  url: met.url,
  created_at: met.at,
  encounter_count: met.count,
});
