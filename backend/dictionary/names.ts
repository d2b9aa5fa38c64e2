import type { Term } from "./wordInSentence";
import { isCommon } from "./wordMeanings";
import { sensesOf } from "./wordNet";

const PERSON = { chinese: "人名", english: "the name of a person" };
const PLACE = { chinese: "地名", english: "the name of a place" };
export const NAME = { chinese: "专有名词", english: "the name of somebody or something" };

const KINDS = [
  { tags: ["Person", "FirstName", "LastName"], name: PERSON },
  { tags: ["Place", "City", "Region", "Country"], name: PLACE },
];

/** What a sentence calls by a word, where the word is no more than a name in it. */
export function nameCalled(typed: string, sentence: string, { tags, isName }: Term, word?: string) {
  const kind = KINDS.find((one) => one.tags.some((tag) => tags.includes(tag)))?.name;
  if (!word) return isCapitalised(typed, sentence) ? (kind ?? NAME) : undefined;
  if (!isName) return undefined;
  // "Bill" may be a paper or a man, and "Vienna" is in the dictionary.
  if (tags.includes("FirstName") || tags.includes("LastName")) return PERSON;
  return isCommon(word) || sensesOf(word).some(({ name }) => name) ? undefined : kind;
}

const isCapitalised = (typed: string, sentence: string) =>
  (sentence.match(/\p{Lu}[\p{L}'’-]*\p{Ll}[\p{L}'’-]*/gu) ?? []).some(
    (word) =>
      word
        .toLowerCase()
        .replace(/['’]s?$/, "")
        .replaceAll("’", "'") === typed,
  );
