import { sentenceRanges } from "@/features/reading/sentences";
import { allArticles, once } from "./library";
import { sensesOf } from "./wordNet";

const LONGEST = 140;
const MOST = 6;

interface Line {
  articleId: number;
  title: string;
  sentence: string;
  words: Set<string>;
}

/** Every sentence of the articles that can stand alone. */
const lines = once(() =>
  allArticles()
    .filter(({ takenDown }) => !takenDown)
    .flatMap(({ id, title, content }) =>
      sentenceRanges(content).map(({ start, end }): Line => {
        const sentence = content.slice(start, end).trim();
        return { articleId: id, title, sentence, words: new Set(sentence.toLowerCase().match(/[a-z'’-]+/g)) };
      }),
    )
    .filter(({ sentence }) => sentence.length <= LONGEST && !sentence.includes("\n")),
);

/** Where a word can be read in the articles, in whatever regular form. */
export function linesWith(word: string): Line[] {
  const stem = word.replace(/e$/, "");
  const forms = ["", "s", "es", "ed", "ing"].flatMap((ending) => [word + ending, stem + ending]);
  return lines().filter(({ words }) => forms.some((form) => words.has(form)));
}

/** Sentences in which a word is used: from what can be read here, then from the dictionary. */
export function examplesOf(word: string) {
  const read = linesWith(word)
    .slice(0, MOST / 2)
    .map(({ sentence, title }) => ({ sentence, source_name: title, source: "platform" }));
  const written = sensesOf(word)
    .flatMap(({ examples }) => examples)
    .filter((sentence) => sentence.toLowerCase().includes(word))
    .map((sentence) => ({ sentence, source_name: "", source: "ai" }));
  return [...read, ...written].slice(0, MOST).map((example) => ({
    ...example,
    sentence_translation: "",
    context_meaning: "",
    provenance_label: example.source_name,
  }));
}
