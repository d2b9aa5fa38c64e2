import { allTaughtWords } from "../dictionary/taughtWords";
import { basicFormOf, isInPast } from "../dictionary/wordInSentence";
import { entriesOf } from "../dictionary/wordMeanings";
import { isKindOf, isListed } from "../dictionary/wordNet";
import { once } from "../library";

/** The longest name of a thing that is looked for: "orange juice". */
const MOST_WORDS = 2;

/** Kinds of words; every other name is one of things, as the dictionary orders them. */
const FORMS: Record<string, (word: string) => boolean> = {
  past: isInPast,
  /** "open", and "opening" */
  do: (word) => entriesOf(word).some(({ pos }) => pos === "v."),
  doing: (word) => word.endsWith("ing") && basicFormOf(word, "v.") !== undefined,
  adjective: (word) => isListed(word, "adj."),
};

const EASY = ["a1", "a2", "b1"];

/** Words that learners are likely to say. */
export const likelyWords = once(() =>
  allTaughtWords().flatMap(({ word, level }) => (EASY.includes(level) ? word : [])),
);

const likelyThings = once(() => likelyWords().filter((word) => isThing([word])));

/** What they are likely to name of a kind; nothing for forms, which are too many. */
export const membersOf = (kind: string): string[] =>
  kind in FORMS ? [] : likelyThings().filter((word) => isKindOf(word, kind));

/** Whether there is such a kind. */
export const isKind = (name: string) => name in FORMS || isListed(name, "n.");

const known = new Map<string, boolean>();

function isOfKind(words: string[], kind: string): boolean {
  const said = words.join(" ");
  const key = `${kind}: ${said}`;
  let answer = known.get(key);
  if (answer === undefined) {
    answer =
      FORMS[kind]?.(said) ?? (isThing(words) && [said, singular(words)].some((one) => isKindOf(one, kind)));
    known.set(key, answer);
  }
  return answer;
}

/** "A" is a vitamin and "can" a container only in dictionaries. */
function isThing(words: string[]): boolean {
  const used = entriesOf(words.at(-1) ?? "").map(({ pos }) => pos);
  return used.length === 0 || (used.includes("n.") && used[0] !== "aux.");
}

const singular = (words: string[]) => {
  const last = words.at(-1) ?? "";
  return [...words.slice(0, -1), basicFormOf(last, "n.") ?? last].join(" ");
};

/** How many of the next words name something of a kind, the longest first: "hot chocolate" is a "beverage". */
export const sizesOfKind = (kind: string, words: string[]): number[] =>
  [...Array(kind in FORMS ? 1 : MOST_WORDS).keys()]
    .map((place) => place + 1)
    .reverse()
    .filter((size) => size <= words.length && isOfKind(words.slice(0, size), kind));
