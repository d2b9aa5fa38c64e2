import type { ArticleLearningWords, WordStatus } from "@/features/words/types";

/** The learner's own words, among the keys of the wordbooks. */
export const MY_WORDS = "__my__";
const MY_WORDS_COLOR = "#0F9B5E";

export interface WordbookChip {
  key: string;
  name: string;
  color: string;
  /** how many of its words stand in the text */
  count: number;
}

/** The words that stand out, in lower case: "learning", "mastered", or the colour of a wordbook. */
export type WordLooks = ReadonlyMap<string, string>;

export const isLearning = ({ status = "learning" }: { status?: WordStatus }) => status === "learning";

/** All that stands in the text for a learning word, in lower case. */
export const formsOf = ({ word, forms = [] }: ArticleLearningWords["words"][number]) =>
  [word, ...forms].map((form) => form.toLowerCase());

/** The most important wordbook comes first. */
const inOrder = ({ wordbooks }: ArticleLearningWords) =>
  [...wordbooks].sort((one, other) => one.priority - other.priority);

export function wordbookChips(
  learningWords: ArticleLearningWords | undefined,
  myWordsName: string,
  defaultColor: string,
): WordbookChip[] {
  if (!learningWords) return [];
  const own = {
    key: MY_WORDS,
    name: myWordsName,
    color: MY_WORDS_COLOR,
    count: learningWords.words.length,
  };
  const others = inOrder(learningWords).map(({ code, name, color, hits }) => {
    return { key: code, name, color: color || defaultColor, count: hits.length };
  });
  return [own, ...others].filter(({ count }) => count > 0);
}

interface Highlights {
  learningWords: ArticleLearningWords | undefined;
  /** words added during this visit: they stand out whatever is switched off */
  markedWords: Iterable<string>;
  /** keys of the wordbooks that are switched on */
  visibleWordbooks: ReadonlySet<string>;
  showsMastered: boolean;
}

export function wordLooks(highlights: Highlights): WordLooks {
  const { learningWords, markedWords, visibleWordbooks, showsMastered } = highlights;
  const looks = new Map<string, string>();
  if (learningWords) {
    const wordbooks = inOrder(learningWords);
    for (const { code, color, hits } of wordbooks.reverse()) {
      if (!visibleWordbooks.has(code) || !color) continue;
      for (const { word } of hits) looks.set(word.toLowerCase(), color);
    }
    const showsMyWords = wordbooks.length === 0 || visibleWordbooks.has(MY_WORDS);
    const statuses = new Map(
      learningWords.words.flatMap((entry) => formsOf(entry).map((form) => [form, entry.status])),
    );
    for (const [word, status] of showsMyWords ? statuses : []) {
      if (isLearning({ status })) looks.set(word, "learning");
      else if (status === "mastered" && showsMastered) looks.set(word, "mastered");
    }
  }
  for (const word of markedWords) looks.set(word, "learning");
  return looks;
}
