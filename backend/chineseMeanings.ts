import { parseDefinition } from "@/features/words/definition";
import { once, readContent } from "./library";

export interface Meaning {
  chinese: string;
  /** English words in whose company the word means this. */
  company: string[];
}

/** What a word means as one part of speech, the usual meaning first. */
export interface Entry {
  pos: string;
  meanings: Meaning[];
}

/**
 * "bank: n. 银行; 岸 (river, water) v. 存钱". Behind an equals sign stands the English explanation of a word that
 * other dictionaries leave out.
 */
const readWords = (file: string) =>
  new Map(
    readContent(file)
      .split("\n")
      .filter((line) => line && !line.startsWith("#"))
      .map((line): [string, { entries: string; english: string }] => {
        const [, word = "", entries = "", english = ""] = /^([^:]+): ([^=]*)(?:= (.*))?$/.exec(line) ?? [];
        return [word, { entries, english }];
      }),
  );

const common = once(() => readWords("commonWords.txt"));
const others = once(() => readWords("otherWords.txt"));

const find = (word: string) => common().get(word) ?? others().get(word);

export const isCommon = (word: string) => common().has(word);

/** Empty for a word that nobody has put into Chinese yet. */
export const chineseEntries = (word: string): Entry[] =>
  parseDefinition(find(word)?.entries).map(({ pos, meanings }) => ({
    pos,
    meanings: meanings.map(readMeaning),
  }));

export const englishNote = (word: string): string => find(word)?.english ?? "";

function readMeaning(text: string): Meaning {
  const [, chinese = text, company = ""] = /^(.*?) \(([a-z, -]+)\)$/.exec(text) ?? [];
  return { chinese, company: company.split(", ").filter(Boolean) };
}
