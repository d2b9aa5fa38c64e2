import {
  flag,
  listOf,
  number,
  oneOf,
  optional,
  orElse,
  record,
  required,
  text,
  textIfAny,
} from "@/data/answer";
import { directClient, underKey } from "@/data/http";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";
import type { ShowCategory } from "@/features/stories/shows/showBrowser";
import type { AppLocale } from "@/i18n/locales";
import type { EpisodeFormat } from "./pages";

const BASE = "/front/reading/v1";

const readListedEpisode = record({
  id: required(text),
  section: text,
  title: text,
  episodeNo: text,
  season: optional(number),
  status: text,
  lineCount: optional(number),
  lastLineIndex: optional(number),
  format: orElse<EpisodeFormat>(oneOf("dialogue", "prose"), "dialogue"),
});

export interface ReadingEpisodeStub {
  id: string;
  code: string;
  season?: number;
  title: string;
  status: "read" | "reading" | "unread";
  /** In a book, paragraphs count as lines. */
  lineCount?: number;
  /** the first line of the page that was reached last */
  lastLineIndex?: number;
  format: EpisodeFormat;
}

function readStub(value: unknown): ReadingEpisodeStub {
  const { section, episodeNo, status, ...episode } = readListedEpisode(value);
  return {
    ...episode,
    code: section || episode.title || `#${episodeNo}`,
    status: status === "read" ? "read" : status === "in_progress" ? "reading" : "unread",
  };
}

const readListedShow = record({
  corpusSlug: required(text),
  title: text,
  kind: text,
  episodeCount: number,
  readUnits: number,
  inReadingPlan: flag,
  readPages: number,
  totalPages: number,
});

export interface ReadingShow extends Omit<ReturnType<typeof readListedShow>, "corpusSlug"> {
  /** the slug */
  id: string;
  totalUnits: number;
  /** Empty until the show is opened. */
  episodes: ReadingEpisodeStub[];
}

function readShow(value: unknown): ReadingShow {
  const { corpusSlug: id, ...show } = readListedShow(value);
  return { ...show, id, totalUnits: show.episodeCount, episodes: [] };
}

const readDialogueLine = record({
  /** "": nobody speaks, the line tells what happens */
  speaker: text,
  text: text,
  translation: textIfAny,
});
export type ReadingDialogueLine = ReturnType<typeof readDialogueLine>;

/** A line of the episode in which a word stands. */
export type ReadingVocabExample = ReturnType<typeof toVocabExample>;
const toVocabExample = record({
  sentence: text,
  sentenceTranslation: textIfAny,
  /** what the word means in this line */
  contextMeaning: textIfAny,
  lineIndex: optional(number),
});

/** IPA by accent: "us", "uk", or whatever else there is. */
const readPhonetics = (value: unknown): Record<string, string> =>
  Object.fromEntries(
    Object.entries(Object(value)).flatMap(([accent, ipa]) => (text(ipa) ? [[accent, text(ipa)]] : [])),
  );

/** A word of an episode. */
export interface ReadingVocabEntry {
  word: string;
  phonetic?: string;
  phonetics?: Record<string, string>;
  pos?: string;
  /** what it means in general, maybe in several lines */
  general?: string;
  /** what it means in this episode */
  context?: string;
  zh?: string;
  star?: number;
  /** "learning", "mastered" or "known"; anything else is new to the learner */
  status?: string;
  examples?: ReadingVocabExample[];
}

/** A word as it comes with the text of an episode. */
const toVocabEntry = record({
  word: required(text),
  phonetic: textIfAny,
  pos: textIfAny,
  general: textIfAny,
  context: textIfAny,
  zh: textIfAny,
  star: optional(number),
  status: textIfAny,
});

const readLexiconWord = record({
  word: required(text),
  phonetics: optional(readPhonetics),
  general: textIfAny,
  examples: listOf(toVocabExample),
});
/** A word as it comes with a lexicon. */
function toEpisodeVocabEntry(value: unknown): ReadingVocabEntry {
  const word = readLexiconWord(value);
  return { ...word, context: word.examples[0]?.contextMeaning };
}

export type ReadingEpisodeContent = { vocab: ReadingVocabEntry[] } & (
  | { format: "dialogue"; dialogue: ReadingDialogueLine[] }
  | { format: "prose"; prose: string[]; proseTrans?: string[] }
);

/** What the reader shows. */
export type OpenReadingEpisode = Omit<ReadingEpisodeStub, "format"> & ReadingEpisodeContent;

/** Blank lines stand between paragraphs; a single line break stays in its paragraph. */
const splitParagraphs = (body: string): string[] =>
  body
    .split(/\n\s*\n+/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);

const readContent = record({
  lines: listOf(readDialogueLine),
  body: text,
  bodyTranslation: text,
  vocab: listOf(toVocabEntry),
});

const readLexicon = record({ code: required(text), name: text, wordCount: number });
export type ReadingLexicon = ReturnType<typeof readLexicon>;

export interface ReadingVocabOverview {
  lexicons: ReadingLexicon[];
  /** New words by lexicon and episode. */
  counts: Record<string, Record<string, number>>;
}

const readCounts = (value: unknown) =>
  Object.fromEntries(
    Object.entries(Object(value)).map(([lexicon, episodes]) => [
      lexicon,
      Object.fromEntries(Object.entries(Object(episodes)).map(([id, count]) => [id, number(count)])),
    ]),
  );

/** The server knows one Chinese. */
const supportLocale = (locale: AppLocale) => (/^zh/i.test(locale) ? "zh-CN" : locale);

const readShows = record({
  shows: listOf(readShow),
  categories: listOf(record({ kind: required(text), label: text })),
});

export const fetchReadingShows = async (): Promise<{ shows: ReadingShow[]; categories: ShowCategory[] }> =>
  readShows((await directClient.get(`${BASE}/shows`)).data);

const showPath = (slug: string) => `${BASE}/shows/${encodeURIComponent(slug)}`;
const episodePath = (episodeId: string) => `${BASE}/episodes/${encodeURIComponent(episodeId)}`;

export async function fetchReadingEpisodes(slug: string): Promise<ReadingEpisodeStub[]> {
  const { data } = await directClient.get(`${showPath(slug)}/episodes`);
  return record({ episodes: listOf(readStub) })(data).episodes;
}

export async function fetchReadingEpisodeContent(
  episodeId: string,
  locale: AppLocale,
): Promise<ReadingEpisodeContent> {
  const params = { locale: supportLocale(locale) };
  const { data } = await directClient.get(episodePath(episodeId), { params });
  const { lines, body, bodyTranslation, vocab } = readContent(data);
  if (lines.length > 0) return { format: "dialogue", dialogue: lines, vocab };
  const proseTrans = bodyTranslation ? splitParagraphs(bodyTranslation) : undefined;
  return { format: "prose", prose: splitParagraphs(body), proseTrans, vocab };
}

export async function putReadingEpisodeProgress(
  episodeId: string,
  status: "in_progress" | "read",
  lastLineIndex = 0,
  key?: string,
): Promise<void> {
  const place = { status, lastLineIndex };
  await directClient.put(`${episodePath(episodeId)}/progress`, place, underKey(key));
  if (status === "read") refreshTasksAfterPause();
}

export async function fetchReadingEpisodeLexicons(
  episodeId: string,
  locale: AppLocale,
): Promise<ReadingLexicon[]> {
  const params = { locale: supportLocale(locale) };
  const { data } = await directClient.get(`${episodePath(episodeId)}/lexicons`, { params });
  return record({ lexicons: listOf(readLexicon) })(data).lexicons;
}

export async function fetchReadingEpisodeVocab(
  episodeId: string,
  lexiconCode: string,
  locale: AppLocale,
): Promise<ReadingVocabEntry[]> {
  const params = { lexicon: lexiconCode, locale: supportLocale(locale) };
  const { data } = await directClient.get(`${episodePath(episodeId)}/vocab`, { params });
  return record({ vocab: listOf(toEpisodeVocabEntry) })(data).vocab;
}

export async function fetchReadingShowVocabOverview(
  slug: string,
  locale: AppLocale,
): Promise<ReadingVocabOverview> {
  const params = { locale: supportLocale(locale) };
  const { data } = await directClient.get(`${showPath(slug)}/vocab-overview`, { params });
  return record({ lexicons: listOf(readLexicon), counts: readCounts })(data);
}
