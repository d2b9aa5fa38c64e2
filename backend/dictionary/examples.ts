import { linesWith } from "./lines";
import { sentenceFor } from "./taughtWords";
import { sensesOf } from "./wordNet";

const MOST = 6;

/** Sentences in which a word is used: one to remember it by, then from what can be read here and the dictionary. */
export function examplesOf(word: string) {
  const memorable = sentenceFor(word);
  const taught = memorable
    ? [
        {
          sentence: memorable.english,
          sentence_translation: memorable.chinese,
          source_name: "",
          source: "platform",
        },
      ]
    : [];
  const read = linesWith(word)
    .slice(0, MOST / 2)
    .map(({ title, text }) => ({
      sentence: text.english,
      sentence_translation: text.chinese,
      source_name: title.english,
      source: "platform",
    }));
  const written = sensesOf(word)
    .flatMap(({ examples }) => examples)
    .filter((sentence) => sentence.toLowerCase().includes(word))
    .map((sentence) => ({ sentence, sentence_translation: "", source_name: "", source: "ai" }));
  return [...taught, ...read, ...written]
    .slice(0, MOST)
    .map((example) => ({ ...example, context_meaning: "", provenance_label: example.source_name }));
}
