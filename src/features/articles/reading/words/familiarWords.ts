import { isArticleWordToken } from "@/features/articles/reading/tokens";

const ENGLISH = new Set(
  (
    "the a an and or but in on at to for of with by from as is are was were be been being have has had do does did " +
    "will would could should may might can must shall i you he she it we they me him her us them my your his its " +
    "our their this that these those am if so not no yes"
  ).split(" "),
);
const NONE = new Set<string>();

/** Words that nobody needs to collect. Only English ones are known. */
export const getCommonWords = (learningLanguage: string): ReadonlySet<string> =>
  learningLanguage === "en" ? ENGLISH : NONE;

interface ReadWords {
  allWords: Iterable<string>;
  /** added to the learner's words while reading, in lower case as the next */
  markedWords: ReadonlySet<string>;
  learningWordSet: ReadonlySet<string>;
  learningLanguage: string;
  minWordLength?: number;
}

/** What a learner who has finished a text evidently knows: every word that was left alone. */
export function selectUnmarkedFamiliarWords({
  allWords,
  markedWords,
  learningWordSet,
  learningLanguage,
  minWordLength = 3,
}: ReadWords): string[] {
  const common = getCommonWords(learningLanguage);
  const words = new Set([...allWords].map((word) => word.toLowerCase()));
  return [...words].filter(
    (word) =>
      word.length >= minWordLength &&
      !markedWords.has(word) &&
      !learningWordSet.has(word) &&
      !common.has(word) &&
      isArticleWordToken(word, learningLanguage),
  );
}
