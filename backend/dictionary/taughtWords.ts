import { createHash } from "node:crypto";
import type { Bilingual } from "../bilingual";
import { once, readContent } from "../library";

/** A word that learners are taught, with a sentence to remember it by. */
interface TaughtWord {
  word: string;
  level: string;
  sentence: Bilingual;
  topic: string;
}

const taughtWords = once(() => {
  const [, ...lines] = readContent("taughtWords.tsv").trim().split("\n");
  return new Map(
    lines.map((line): [string, TaughtWord] => {
      const [word = "", level = "", english = "", chinese = "", topic = ""] = line.split("\t");
      return [word, { word, level, sentence: { english, chinese }, topic }];
    }),
  );
});

export const sentenceFor = (word: string): Bilingual | undefined => taughtWords().get(word)?.sentence;

/** "b1"; empty for a word that nobody teaches. */
export const levelOf = (word: string): string => taughtWords().get(word)?.level ?? "";

export const allTaughtWords = (): TaughtWord[] => [...taughtWords().values()];

/** The words of some levels or topics: the easier ones first, and otherwise mixed, so that no two begin alike. */
export function taughtWordsOf(kind: string, names: string[]): string[] {
  const shuffled = (word: string) => createHash("md5").update(word).digest("hex");
  return allTaughtWords()
    .filter(({ level, topic }) => names.includes(kind === "level" ? level : topic))
    .map(({ word, level }) => ({ word, place: level + shuffled(word) }))
    .sort((a, b) => (a.place < b.place ? -1 : 1))
    .map(({ word }) => word);
}
