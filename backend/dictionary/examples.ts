import { linesWith } from "./lines";
import { sensesOf } from "./wordNet";

const MOST = 6;

/** Sentences in which a word is used: from what can be read here, then from the dictionary. */
export function examplesOf(word: string) {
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
  return [...read, ...written]
    .slice(0, MOST)
    .map((example) => ({ ...example, context_meaning: "", provenance_label: example.source_name }));
}
