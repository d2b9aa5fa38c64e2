import { flag, listOf, number, optional, orElse, record, text } from "@/data/answer";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import {
  readPhonetics,
  readWordEncounter,
  readWordExample,
  type WordExample,
  type WordStatus,
  wordStatus,
} from "@/features/words/types";
import { progressTarget } from "@/features/words/wordbook/wordbookEntry";
import type { WordDetailRouteParams } from "@/routes";
import { isRecord } from "@/services/isRecord";

/** The word of a page, as the list that it was tapped in knows it. */
export type DetailWord = ReturnType<typeof readDetailWord>;

const readEntry = record({
  word: text,
  definition: text,
  meaningOverride: text,
  example: text,
  encounters: listOf(readWordEncounter),
  phonetics: optional(readPhonetics),
  tips: text,
  status: optional(wordStatus),
  progress: number,
  memory_difficulty: optional(number),
  memoryDifficulty: number,
  id: number,
  lexiconId: optional(number),
  usesLexiconWordList: optional(flag),
  isSystemLexicon: optional(flag),
  isPlatformLexicon: optional(flag),
});

export function readDetailWord(params: WordDetailRouteParams = {}) {
  const entry = readEntry(params.word ?? {});
  const isOfMyWords = params.lexiconCode === MY_WORDBOOK_CODE;
  // The learner's own words belong to no lexicon, so that their page shows what all wordbooks know of them.
  const lexiconId = isOfMyWords ? 0 : number(params.lexiconId ?? entry.lexiconId);
  const difficulty = entry.memory_difficulty ?? entry.memoryDifficulty;
  return {
    word: entry.word,
    meaning: (entry.definition || entry.meaningOverride).trim(),
    status: entry.status,
    difficulty,
    progress: entry.progress,
    target: progressTarget({ memoryDifficulty: difficulty }),
    phonetics: entry.phonetics,
    example: entry.example,
    encounters: entry.encounters,
    tips: entry.tips,
    /** What the server knows one of the learner's own words by. */
    userWordId: entry.id,
    /** 0: none */
    wordId: resolveWordId(params.word) ?? 0,
    /** 0: none */
    lexiconId,
    /** It comes from the list of a lexicon, and not from the learner's own words. */
    isListed:
      params.usesLexiconWordList ??
      params.isSystemLexicon ??
      entry.usesLexiconWordList ??
      entry.isSystemLexicon ??
      lexiconId > 0,
    isOfPlatform: params.isPlatformLexicon ?? entry.isPlatformLexicon ?? false,
  };
}

/** The number under which dictionaries know a word; null when its entry has none. */
export function resolveWordId(entry: unknown): number | null {
  const { wordId, word_id, id } = isRecord(entry) ? entry : {};
  const known = [wordId, word_id, id].find((one) => Number.isFinite(one));
  const read = known ?? Number(String(id ?? "").trim());
  return Number.isNaN(read) ? null : Number(read);
}

export const normalizeDetailStatus = (value: unknown): WordStatus | null =>
  orElse<WordStatus | null>(wordStatus, null)(value);

const readExample = (value: unknown): WordExample =>
  readWordExample(typeof value === "string" ? { sentence: value } : value);

/** An entry holds its examples as JSON, one or a list of them, or else as a plain sentence. */
export function parseExamples(stored: string | null | undefined): WordExample[] {
  if (!stored?.trim()) return [];
  let examples: unknown = stored;
  try {
    examples = JSON.parse(stored);
  } catch {
    // A plain sentence.
  }
  return listOf(readExample)(Array.isArray(examples) ? examples : [examples]);
}

/** A line that is all bold is meant as a heading. */
export const normalizeMnemonicMarkdown = (tips: string): string =>
  tips.replace(/^[ \t]*\*\*(.+)\*\*[ \t]*$/gm, "#### $1");
