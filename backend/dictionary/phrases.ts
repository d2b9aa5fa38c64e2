import { once } from "../library";
import type { Term } from "./wordInSentence";
import { commonPhrases, entriesOf } from "./wordMeanings";

/** The longest first: "look forward to" before "look for". */
const phrases = once(() =>
  commonPhrases()
    .map((phrase) => phrase.split(" "))
    .sort((a, b) => b.length - a.length),
);

/** What may stand behind the object: "turn the lights off". */
const PARTICLES = ["away", "back", "down", "in", "off", "on", "out", "over", "up"];
const LONGEST_OBJECT = 4;

/** The phrase that a word is part of: "give up" for "gave" in "He gave up." */
export function phraseAround(terms: Term[], place: number): string | undefined {
  return phraseOfNeighbours(terms, place) ?? phraseAroundObject(terms, place);
}

function phraseOfNeighbours(terms: Term[], place: number): string | undefined {
  const found = phrases().find((words) =>
    words.some((_, index) => {
      const start = place - index;
      const isSpoken = words.every((word, at) => isWord(terms[start + at], word));
      return isSpoken && (!isVerb(words) || terms[start]?.pos !== "n.");
    }),
  );
  return found?.join(" ");
}

const isVerb = (words: string[]) => entriesOf(words.join(" "))[0]?.pos === "v.";

function isWord(term: Term | undefined, word: string): boolean {
  if (word === "one's") return term?.tags.includes("Possessive") ?? false;
  return term?.plain === word || term?.root === word;
}

function phraseAroundObject(terms: Term[], place: number): string | undefined {
  const found = phrases().find(([verb = "", particle = "", ...more]) => {
    if (more.length > 0 || !PARTICLES.includes(particle)) return false;
    return terms.some((term, start) => {
      if (term.pos !== "v." || !isWord(term, verb)) return false;
      const end = terms.findIndex((one, at) => at > start + 1 && one.plain === particle);
      const object = terms.slice(start + 1, end);
      return (
        (place === start || place === end) &&
        object.length <= LONGEST_OBJECT &&
        object.every(({ pos, endsClause }) => pos !== "v." && pos !== "prep." && !endsClause) &&
        Boolean(terms[end]?.endsClause) &&
        !phraseOfNeighbours(terms, end)
      );
    });
  });
  return found?.join(" ");
}
