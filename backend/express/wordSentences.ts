import type { Bilingual } from "../bilingual";
import { define, headwordOf } from "../dictionary/dictionary";
import { linesWith } from "../dictionary/lines";
import { allTaughtWords } from "../dictionary/taughtWords";
import { LEVELS } from "../library";
import type { Pair } from "./scenes";

export interface WordSentence extends Pair {
  /** The word that was asked for; empty in a sentence that only fills up. */
  word: string;
  topic: string;
}

const plain = (text: string) => text.toLowerCase().replaceAll("’", "'");

/** Whether a word or phrase stands in a text, in this very form. */
export function hasWord(text: string, word: string): boolean {
  const form = plain(word).replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  return new RegExp(`(?<![\\p{L}\\d])${form}(?![\\p{L}\\d])`, "u").test(plain(text));
}

const asPair = ({ english, chinese }: Bilingual): Pair => ({ target: english, native: chinese });

/** The sentence by which the word is taught, another that has it, or at least what it means. */
function sentenceWith(word: string): WordSentence {
  const taught = allTaughtWords();
  const own = taught.find((row) => row.word === plain(word));
  const has = (row: { sentence: Bilingual }) => hasWord(row.sentence.english, word);
  const basic = own ? undefined : headwordOf(word);
  const row = (own && has(own) ? own : taught.find(has)) ?? own ?? taught.find((one) => one.word === basic);
  if (row) return { ...asPair(row.sentence), word, topic: row.topic };
  const line = linesWith(word).find(({ text }) => text.chinese && hasWord(text.english, word));
  if (line) return { ...asPair(line.text), word, topic: "" };
  const meaning = define(word)?.chinese ?? word;
  return {
    target: `${word.charAt(0).toUpperCase()}${word.slice(1)}.`,
    native: `${meaning}。`,
    word,
    topic: "",
  };
}

/** Sentences that together have all the words. */
export function sentencesWith(words: string[]): WordSentence[] {
  const found: WordSentence[] = [];
  for (const word of words) {
    if (!found.some(({ target }) => hasWord(target, word))) found.push(sentenceWith(word));
  }
  return found;
}

/** Sentences of a topic, near to a level: first those whose word occurs in a text. `turn` brings others each time. */
export function sentencesOf(topic: string, level: string, { about, turn }: { about: string; turn: number }) {
  const off = (row: { level: string }) => Math.abs(LEVELS.indexOf(row.level) - LEVELS.indexOf(level));
  const rows = allTaughtWords().filter((row) => row.topic === topic);
  const nearest = Math.min(...rows.map(off));
  const near = rows.filter((row) => off(row) === nearest);
  const start = (turn * 7) % Math.max(1, near.length);
  const turned = [...near.slice(start), ...near.slice(0, start)];
  const isMeant = ({ word }: { word: string }) => word.length > 2 && hasWord(about, word);
  return [...turned.filter(isMeant), ...turned.filter((row) => !isMeant(row))].map(
    ({ sentence }): WordSentence => ({ ...asPair(sentence), word: "", topic }),
  );
}
