/*
 * Reads the shows from their JSON content and lets the other areas look things up in it: a show by
 * slug, an episode by id, a translation by its line. The shelves only name the slugs that each
 * browser offers; the content of a show is found separately. Lookups come in two kinds, one that
 * gives undefined for something missing and one that refuses with 404. Titles follow the language
 * of the interface, whereas translations depend on the learner's support language or the locale in
 * the query.
 */
import type { FastifyRequest } from "fastify";
import { inOneLanguage } from "../bilingual";
import { contentOf, once, readContent } from "../library";
import { Refusal, readsChinese } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";

interface Line {
  /** "": the line tells what happens */
  speaker: string;
  text: string;
  translation: string;
}

export interface EpisodeWord {
  /** as the text has it */
  word: string;
  /** as dictionaries list it, where that differs */
  base?: string;
  phonetics: { us?: string; uk?: string };
  pos: string;
  lexicon: string;
  /**
   * Shown as it stands only to those who have translations. For the others, the first example's
   * contextMeaningEn takes its place.
   */
  general: string;
  examples: {
    sentence: string;
    sentenceTranslation: string;
    contextMeaning: string;
    contextMeaningEn: string;
    /**
     * Counts from 0, in the lines of a dialogue or in the paragraphs of a prose body.
     */
    lineIndex: number;
  }[];
}

interface Expression {
  id: number;
  en: string;
  zh: string;
  prompt: string;
  alts: string[];
  /**
   * Further fields pass through to the app unchecked. One of them is the line in which the
   * expression is said.
   */
  [field: string]: unknown;
}

/**
 * A dialogue brings lines, prose brings a body whose paragraphs are parted by blank lines. Both
 * are optional, so readers fall back from one to the other.
 */
export interface Episode {
  id: number;
  section: string;
  code?: string;
  season?: number;
  episodeNo: number;
  title: string;
  format: "dialogue" | "prose";
  /**
   * The number of lines, or of paragraphs in prose. Reading places are held below it and pages are
   * counted from it, so it must agree with the text.
   */
  lineCount: number;
  lines?: Line[];
  body?: string;
  bodyTranslation?: string;
  vocab: EpisodeWord[];
  expressions?: Expression[];
}

export interface Show {
  slug: string;
  title: string;
  level: string;
  episodes: Episode[];
}

interface Category {
  kind: string;
  label: string;
}

interface Shelves {
  speaking: { categories: Category[]; shows: { slug: string; kind: string; itemLabel?: string }[] };
  reading: {
    categories: Category[];
    lexicons: { code: string; name: string }[];
    shows: { slug: string; kind: string }[];
  };
}

const readShelves = once((): Shelves => JSON.parse(readContent("shows.json")));
const readShows = once((): Show[] =>
  contentOf("shows")
    .filter((name) => name.endsWith(".json"))
    .map((name) => JSON.parse(readContent("shows", name))),
);

/** All that is told and said in them. */
export const everyEpisodeText = () =>
  readShows()
    .flatMap(({ episodes }) => episodes)
    .flatMap(({ lines, body = "" }) => lines?.map(({ text }) => text) ?? [body]);

/** Which shows each of the two browsers has, in the language of the interface. */
export const shelves = (request: FastifyRequest) => inOneLanguage(readShelves(), readsChinese(request));

const gone = () => new Refusal("This show is no longer here.", "这部剧已经不在了。", { status: 404 });

export const lookUpShow = (slug: string) => readShows().find((one) => one.slug === slug);

export function findShow(slug: string): Show {
  const show = lookUpShow(slug);
  if (!show) throw gone();
  return show;
}

/** Its titles in the language of the interface. */
export function titled<T extends { title: string }>(request: FastifyRequest, { title, ...rest }: T): string {
  // titleZh is not part of the declared types, hence the cast. A missing or empty one falls back
  // to the plain title.
  const { titleZh } = rest as { titleZh?: string };
  return (readsChinese(request) && titleZh) || title;
}

export function lookUpEpisode(id: unknown): { show: Show; episode: Episode } | undefined {
  for (const show of readShows()) {
    // Ids are numbers in the content but arrive as text from a URL or an object key, so both sides
    // are compared as text: "302" finds 302.
    const episode = show.episodes.find((one) => String(one.id) === String(id));
    if (episode) return { show, episode };
  }
  return undefined;
}

export function findEpisode(request: FastifyRequest): Episode {
  const found = lookUpEpisode((request.params as { id: string }).id);
  if (!found) throw gone();
  return found.episode;
}

/** Translations are in Chinese. Whoever learns through it has them, whatever language the interface speaks. */
export const hasTranslations = (world: World, account: Account, request: FastifyRequest) =>
  currentSpace(world, account).support_locale.startsWith("zh") ||
  String((request.query as { locale?: string }).locale).startsWith("zh");

/** What somebody wrote in Chinese for a line or paragraph. */
export function chineseOfLine(episodeId: unknown, line: string): string {
  // An unknown episode gives an empty object here, and with it no lines and empty bodies, so the
  // result is "" instead of an error.
  const { lines, body = "", bodyTranslation = "" } = lookUpEpisode(episodeId)?.episode ?? {};
  const spoken = lines?.find(({ text }) => text === line);
  // The paragraph's position finds its translation: the third paragraph takes the third part of
  // bodyTranslation. Both texts must therefore be divided alike. A line that is not found exactly
  // gives -1 and ends as "".
  const paragraph = body.split("\n\n").indexOf(line);
  return spoken?.translation ?? (paragraph < 0 ? "" : (bodyTranslation.split("\n\n")[paragraph] ?? ""));
}
