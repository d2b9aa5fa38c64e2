import { once } from "./library";

/** Takes its time to load, and most runs of the backend look no word up. */
const reader = once((): typeof import("compromise").default => require("compromise"));

export interface WordUse {
  /** as dictionaries write it: "n.", "v."; empty when it cannot be told */
  pos: string;
  /** The basic form: "leave" for "left". */
  root: string;
  tags: string[];
}

const PARTS = [
  ["Modal", "aux."],
  ["Verb", "v."],
  ["Pronoun", "pron."],
  ["Noun", "n."],
  ["Adjective", "adj."],
  ["Adverb", "adv."],
  ["Preposition", "prep."],
  ["Conjunction", "conj."],
  ["Determiner", "art."],
] as const;
interface Term {
  text: string;
  tags: string[];
  root?: string;
}

function read(text: string): Term[] {
  const options = { terms: { root: true } } as object;
  const sentences: { terms: Term[] }[] = reader()(text).compute("root").json(options);
  return sentences.flatMap(({ terms }) => terms);
}

const plain = (word: string) => word.toLowerCase().replaceAll("’", "'");

/** The basic form of each word of a text, the first use of a word counting. */
export function rootsByWord(text: string): Map<string, string> {
  const roots = read(text).map(({ text: word, root }): [string, string] => [
    plain(word),
    root || plain(word),
  ]);
  return new Map(roots.toReversed());
}

/** The basic forms of all words of a text. */
export const rootsOf = (text: string): Set<string> =>
  new Set(read(text).map(({ text: word, root }) => root ?? plain(word)));

/** How a sentence uses one of its words. Without a sentence, how the word is used mostly. */
export function readUse(word: string, sentence: string): WordUse {
  const term = read(sentence).find(({ text }) => plain(text) === plain(word)) ?? read(word)[0];
  const tags = term?.tags ?? [];
  const [, pos = ""] = PARTS.find(([tag]) => tags.includes(tag)) ?? [];
  return { pos, root: term?.root || (pos === "v." && infinitiveOf(word)) || plain(word), tags };
}

/** For past participles, which have no root in the reading of a text. */
function infinitiveOf(word: string): string {
  const document = reader()(word);
  document.tag("Verb");
  return document.verbs().toInfinitive().text();
}

const FORMS = [
  { tag: "PastTense", english: "past", chinese: "过去式" },
  { tag: "Participle", english: "past participle", chinese: "过去分词" },
  { tag: "Plural", english: "plural", chinese: "复数" },
  { tag: "Comparative", english: "comparative", chinese: "比较级" },
  { tag: "Superlative", english: "superlative", chinese: "最高级" },
];

/** Tells of which word an irregular form is one: nobody sees it in "went". */
export function formOf(typed: string, word: string, { tags }: WordUse) {
  const isRegular = typed.startsWith(word.slice(0, -1));
  const form = isRegular ? undefined : FORMS.find(({ tag }) => tags.includes(tag));
  return form && { english: `${form.english} of ${word}`, chinese: `${word} 的${form.chinese}` };
}
