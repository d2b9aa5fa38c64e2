import { tokenizeArticleContent } from "@/features/articles/reading/tokens";
import type { ReadingShow, ReadingVocabEntry } from "@/features/stories/dramaReading/api";
import { humanizeTitle } from "@/features/stories/shows/humanizeTitle";
import { basicMeaning, contextMeaning } from "@/features/words/definition";
import type { EncounterInput, WordTranslation } from "@/features/words/types";

/** Under this a word is filed, marked, counted and looked up; empty for what is no word. */
export const wordKeyOf = (token: string): string => token.toLowerCase().replace(/[^a-z']/g, "");

export type Vocabulary = ReadonlyMap<string, ReadingVocabEntry>;

/** Of two entries for one word the later one counts. */
export const vocabularyOf = (entries: ReadingVocabEntry[]): Vocabulary =>
  new Map(entries.map((entry) => [wordKeyOf(entry.word), entry]));

/** The words of the vocabulary that stand in the texts of a page, in the order of the vocabulary. */
export function wordsOnPage(vocabulary: Vocabulary, texts: string[]): ReadingVocabEntry[] {
  if (vocabulary.size === 0) return [];
  const tokens = texts.flatMap((text) => tokenizeArticleContent(text)).filter(({ isWord }) => isWord);
  const keys = new Set(tokens.map(({ token }) => wordKeyOf(token)));
  return [...vocabulary].filter(([key]) => key && keys.has(key)).map(([, entry]) => entry);
}

/** Whether there is anything to tell about the word without asking the server. */
export const hasVocabDetails = (entry: ReadingVocabEntry): boolean =>
  Boolean(
    entry.general ||
      entry.context ||
      entry.zh ||
      entry.examples?.length ||
      entry.phonetic ||
      Object.keys(entry.phonetics ?? {}).length,
  );

export function vocabEntryFromLookup(word: string, translation: WordTranslation): ReadingVocabEntry {
  const general = basicMeaning(translation);
  return { word: translation.word || word, general, zh: general, context: contextMeaning(translation) };
}

export interface EpisodeOfShow {
  show: Pick<ReadingShow, "title"> | null;
  episode: { id: string; code: string };
}

/** Where a word was met: in an episode of a show. */
function encounterIn({ show, episode }: EpisodeOfShow, met: Pick<EncounterInput, "word" | "context">) {
  const articleId = Number(episode.id);
  return {
    ...met,
    url: "corvane-mobile",
    domain: "mobile",
    title: [humanizeTitle(show?.title), episode.code].filter(Boolean).join(" · "),
    timestamp: new Date().toISOString(),
    articleKind: "reading",
    articleId: Number.isFinite(articleId) ? articleId : 0,
  } satisfies EncounterInput;
}

export const lookupEncounter = (place: EpisodeOfShow, word: string, context: string): EncounterInput =>
  encounterIn(place, { word, context });

export function addEncounter(
  place: EpisodeOfShow,
  { word, examples, context }: ReadingVocabEntry,
): EncounterInput {
  const [example] = examples ?? [];
  return {
    ...encounterIn(place, { word: word.toLowerCase(), context: example?.sentence ?? "" }),
    context_meaning: example?.contextMeaning || context || "",
  };
}

/** The transcription in the learner's accent; another one stands in where it is missing. */
export function pickPhonetic(
  { phonetics, phonetic }: ReadingVocabEntry,
  accent: "us" | "uk",
): string | undefined {
  if (!phonetics) return phonetic;
  return phonetics[accent] || phonetics.us || phonetics.uk || Object.values(phonetics)[0];
}

/** A text in pieces, every second one the word by itself, in whatever letters. */
export function splitAtWord(text: string, word: string): string[] {
  if (!word) return [text];
  const literal = word.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  return text.split(new RegExp(`(?<!\\w)(${literal})(?!\\w)`, "gi"));
}
