import {
  flag,
  listOf,
  number,
  optional,
  record,
  required,
  text,
  textIfAny,
  textOrNumber,
} from "@/data/answer";
import { directClient } from "@/data/http";
import type { ShowCategory } from "@/features/stories/shows/showBrowser";
import type { AppLocale } from "@/i18n/locales";

const BASE = "/front/speaking/v1";

/** A spoken expression with the line of dialogue that it comes from. */
export type SpeakingExpression = ReturnType<typeof readExpression>;
const readExpression = record({
  id: required(text),
  en: text,
  /** what it means, in the learner's language */
  zh: text,
  line: text,
  prevLine: textIfAny,
  nextLine: textIfAny,
  speaker: textIfAny,
  prevSpeaker: textIfAny,
  nextSpeaker: textIfAny,
  /** how useful it is, up to 5 */
  star: number,
  /** how often it is said */
  count: number,
  high: flag,
  /** other ways to say it */
  alts: listOf(required(text)),
  /** what the learner sees before saying it */
  prompt: text,
  status: (value) => text(value) || "new",
});

const readListedEpisode = record({
  id: required(textOrNumber),
  code: text,
  season: optional(number),
  title: text,
  expressionCount: number,
});
export interface SpeakingEpisode extends Omit<ReturnType<typeof readListedEpisode>, "id"> {
  id: string;
  /** the id as the server writes it */
  episodeId: string | number;
  /** Empty until the episode is opened. */
  expressions: SpeakingExpression[];
}
function readEpisode(value: unknown): SpeakingEpisode {
  const { id, ...episode } = readListedEpisode(value);
  return { ...episode, id: String(id), episodeId: id, expressions: [] };
}

const readListedShow = record({
  slug: required(text),
  title: text,
  kind: text,
  coverUrl: textIfAny,
  layout: text,
  groupLabel: text,
  /** what its units are called */
  itemLabel: textIfAny,
  /** of expressions */
  total: number,
  doneUnits: number,
  totalUnits: number,
});
export interface SpeakingShow extends ReturnType<typeof readListedShow> {
  /** the slug */
  id: string;
  /** Empty until the show is opened. */
  episodes: SpeakingEpisode[];
}
function readShow(value: unknown): SpeakingShow {
  const show = readListedShow(value);
  return { ...show, id: show.slug, episodes: [] };
}

const readCategory = record({ kind: required(text), label: text });

const readShows = record({ shows: listOf(readShow), categories: listOf(readCategory) });

export const fetchSpeakingShows = async (): Promise<{ shows: SpeakingShow[]; categories: ShowCategory[] }> =>
  readShows((await directClient.get(`${BASE}/shows`)).data);

export async function fetchSpeakingEpisodes(slug: string): Promise<SpeakingEpisode[]> {
  const { data } = await directClient.get(`${BASE}/shows/${encodeURIComponent(slug)}/episodes`);
  return record({ episodes: listOf(readEpisode) })(data).episodes;
}

export async function fetchSpeakingExpressions(
  episodeId: SpeakingEpisode["episodeId"],
  locale: AppLocale,
): Promise<SpeakingExpression[]> {
  const { data } = await directClient.get(`${BASE}/episodes/${episodeId}/expressions`, {
    params: { locale },
  });
  return record({ expressions: listOf(readExpression) })(data).expressions;
}
