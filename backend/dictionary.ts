import { chineseEntries, type Entry, englishNote, isCommon } from "./chineseMeanings";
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
  /** The English explanation fits for certain: there are hardly others. */
  isClear: boolean;
}

const MEANINGS_SHOWN = 3;
const CLEAR_MEANINGS = 2;

/** Nothing for what is no English word. */
export function explain(token: string, { sentence = "", chinese = "" }: Place = {}): Explanation | undefined {
  const typed = cleaned(token);
  const use = readUse(typed, sentence);
  const word = headword(typed, use);
  if (!word) return undefined;

  const entries = usedFirst(chineseEntriesOf(word), sentence && use.pos);
  const company = sentence ? rootsOf(sentence) : new Set<string>();
  const { pos, meaning } = meaningHere(entries, company, chinese) ?? { pos: use.pos };
  const senses = usedFirst(sensesOf(word), sentence && pos);
  const possible = senses.filter((sense) => sense.pos === pos);
  const note = englishNote(word);
  const form = formOf(typed, word, use);
  return {
    word,
    meanings: {
      chinese: lines(form?.chinese, ...entries.map(chineseLine)),
      english: lines(form?.english, ...(note ? [note] : englishLines(senses))),
    },
    here: {
      chinese: meaning?.chinese ?? "",
      english: note || senseHere(possible.length > 0 ? possible : senses, company, meaning?.company),
    },
    isClear: possible.length <= CLEAR_MEANINGS,
  };
}

/** What stands for the part of speech that counts here comes before the rest. */
const usedFirst = <T extends { pos: string }>(list: T[], pos: string) =>
  pos ? list.toSorted((a, b) => Number(b.pos === pos) - Number(a.pos === pos)) : list;

/** The word as dictionaries list it: "leave" for "left". Nothing for what is no English word. */
export function headwordOf(token: string, sentence = ""): string | undefined {
  const typed = cleaned(token);
  return !sentence && isCommon(typed) ? typed : headword(typed, readUse(typed, sentence));
}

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

/** A word that nobody has put into Chinese borrows from its parts, or from a word that means the same. */
function chineseEntriesOf(word: string): Entry[] {
  const own = chineseEntries(word);
  if (own.length > 0) return own;
  const parts = word.split("-").map((part) => chineseEntries(part)[0]);
  const last = parts.at(-1);
  if (parts.length > 1 && last && parts.every(Boolean)) {
    const chinese = parts.map((part) => part?.meanings[0]?.chinese.replace(/[（，].*|的$/g, "")).join("");
    return [{ pos: last.pos, meanings: [{ chinese, company: [] }] }];
  }
  const [borrowed] = sensesOf(word).flatMap(({ pos, synonyms }) =>
    synonyms.flatMap((one) => chineseEntries(one).filter((entry) => entry.pos === pos)),
  );
  return borrowed ? [{ ...borrowed, meanings: borrowed.meanings.slice(0, 1) }] : [];
}

/** What was written in Chinese tells best; else the words around it do, and else the usual meaning counts. */
function meaningHere(entries: Entry[], company: Set<string>, chinese: string) {
  const all = entries.flatMap(({ pos, meanings }) => meanings.map((meaning) => ({ pos, meaning })));
  for (const { pos, meaning } of all) {
    const written = meaning.chinese.split("，").find((one) => one.length > 1 && chinese.includes(one));
    if (written) return { pos, meaning: { ...meaning, chinese: written } };
  }
  return all.find(({ meaning }) => meaning.company.some((word) => company.has(word))) ?? all[0];
}

/** The sense whose explanation and examples share most words with the sentence; the usual one, if none does. */
function senseHere(senses: Sense[], company: Set<string>, more: string[] = []): string {
  const shared = ({ meaning, examples, synonyms }: Sense) =>
    [...rootsOf([meaning, ...examples, ...synonyms].join(" "))].filter(
      (word) => (company.has(word) || more.includes(word)) && !englishNote(word),
    ).length;
  const [best] = senses
    .map((sense, place) => ({ sense, points: shared(sense) - place }))
    .sort((a, b) => b.points - a.points);
  return best ? plainly(best.sense) : "";
}

/** Without the subject that a dictionary puts first: "(botany) …". */
const plainly = ({ meaning }: Sense) => meaning.replace(/^\([^)]*\) /, "").replaceAll(";", ",");

const chineseLine = ({ pos, meanings }: Entry) =>
  `${pos} ${meanings
    .slice(0, MEANINGS_SHOWN)
    .map(({ chinese }) => chinese)
    .join("；")}`;

function englishLines(senses: Sense[]): string[] {
  const parts = [...new Set(senses.map(({ pos }) => pos))];
  return parts.map((pos) => {
    const meanings = senses.filter((sense) => sense.pos === pos).slice(0, MEANINGS_SHOWN - 1);
    return `${pos} ${meanings.map(plainly).join("; ")}`;
  });
}
