import { chineseEntries, type Entry, englishNote, isCommon, type Meaning } from "./chineseMeanings";
import { formOf, readUse, rootsOf, type WordUse } from "./wordInSentence";
import { type Sense, sensesOf } from "./wordNet";

interface Place {
  /** The sentence in which the word stands. */
  sentence?: string;
  /** What somebody wrote in Chinese for the sentence, or for its paragraph. */
  chinese?: string;
}

interface Bilingual {
  english: string;
  chinese: string;
}

export interface Explanation {
  /** as dictionaries list it */
  word: string;
  /** Every meaning, a line for each part of speech. */
  meanings: Bilingual;
  /** What it means in the sentence. */
  here: Bilingual;
}

const MEANINGS_SHOWN = 3;

/** Nothing for what is no English word. */
export function explain(token: string, { sentence = "", chinese = "" }: Place = {}): Explanation | undefined {
  const typed = cleaned(token);
  const use = readUse(typed, sentence);
  const word = headword(typed, use);
  if (!word) return undefined;

  const first = <T extends { pos: string }>(list: T[]) =>
    sentence ? list.toSorted((a, b) => Number(b.pos === use.pos) - Number(a.pos === use.pos)) : list;
  const entries = first(chineseEntriesOf(word));
  const senses = first(sensesOf(word));
  const company = sentence ? rootsOf(sentence) : new Set<string>();
  const meaning = meaningHere(entries, company, chinese);
  const sense = senseHere(senses, new Set([...company, ...(meaning?.company ?? [])]));
  const form = formOf(typed, word, use);
  return {
    word,
    meanings: {
      chinese: lines(form?.chinese, ...entries.map(chineseLine)),
      english: lines(form?.english, ...englishLines(senses), englishNote(word)),
    },
    here: { chinese: meaning?.chinese ?? "", english: sense?.meaning ?? englishNote(word) },
  };
}

/** The word as dictionaries list it: "leave" for "left". Nothing for what is no English word. */
export const headwordOf = (token: string, sentence = "") =>
  headword(cleaned(token), readUse(cleaned(token), sentence));

const definitions = new Map<string, Bilingual>();

/** Every meaning in the learner's language; in English where nobody has put the word into that language. */
export function definitionOf(word: string, locale: string): string {
  const { chinese, english } = definitions.get(word) ??
    explain(word)?.meanings ?? { chinese: "", english: "" };
  definitions.set(word, { chinese, english });
  return (locale.startsWith("zh") && chinese) || english;
}

/** In a few words, what a word usually means. */
export function define(word: string): Bilingual | undefined {
  const { here } = explain(word) ?? {};
  return here?.chinese && here.english ? here : undefined;
}

const cleaned = (token: string) => token.trim().toLowerCase().replaceAll("’", "'").replace(/'s?$/, "");

const lines = (...all: (string | undefined)[]) => all.filter(Boolean).join("\n");

/** "found" is mostly a form of "find"; but "glasses" are a thing of their own. */
function headword(typed: string, { root, pos }: WordUse): string | undefined {
  const isUsedSo = (word: string) =>
    [...chineseEntriesOf(word), ...sensesOf(word)].some((entry) => entry.pos === pos);
  if (isCommon(typed) && isUsedSo(typed)) return typed;
  const isKnown = (word: string) => chineseEntriesOf(word).length > 0 || sensesOf(word).length > 0;
  return [root, typed].find(isUsedSo) ?? [typed, root].find(isKnown);
}

/** A word that nobody has put into Chinese borrows from those that mean the same. */
function chineseEntriesOf(word: string): Entry[] {
  const own = chineseEntries(word);
  if (own.length > 0) return own;
  const borrowed = sensesOf(word).flatMap(({ pos, synonyms }) => {
    const meanings = synonyms.flatMap((one) => chineseEntries(one).filter((entry) => entry.pos === pos));
    return meanings.slice(0, 1).map((entry) => ({ pos, meanings: entry.meanings.slice(0, 1) }));
  });
  return borrowed.slice(0, 1);
}

/** What was written in Chinese tells best; else the words around it do, and else the usual meaning counts. */
function meaningHere(entries: Entry[], company: Set<string>, chinese: string): Meaning | undefined {
  const all = entries.flatMap(({ meanings }) => meanings);
  for (const meaning of all) {
    const written = meaning.chinese.split("，").find((one) => one.length > 1 && chinese.includes(one));
    if (written) return { ...meaning, chinese: written };
  }
  return all.find((meaning) => meaning.company.some((word) => company.has(word))) ?? all[0];
}

/** The sense whose explanation and examples share most words with the sentence. */
function senseHere(senses: Sense[], company: Set<string>): Sense | undefined {
  const pos = senses[0]?.pos;
  const shared = ({ meaning, examples, synonyms }: Sense) =>
    [...rootsOf([meaning, ...examples, ...synonyms].join(" "))].filter(
      (word) => word.length > 3 && company.has(word),
    ).length;
  const rated = senses
    .filter((sense) => sense.pos === pos)
    .map((sense, place) => ({ sense, points: shared(sense) - place / 2 }));
  return rated.sort((a, b) => b.points - a.points)[0]?.sense;
}

const chineseLine = ({ pos, meanings }: Entry) =>
  `${pos} ${meanings
    .slice(0, MEANINGS_SHOWN)
    .map(({ chinese }) => chinese)
    .join("；")}`;

function englishLines(senses: Sense[]): string[] {
  const parts = [...new Set(senses.map(({ pos }) => pos))];
  return parts.map((pos) => {
    const meanings = senses.filter((sense) => sense.pos === pos).slice(0, MEANINGS_SHOWN - 1);
    return `${pos} ${meanings.map(({ meaning }) => meaning.replaceAll(";", ",")).join("; ")}`;
  });
}
