import { linesWith } from "./lines";
import { sentenceFor } from "./taughtWords";
import { entriesOf } from "./wordMeanings";
import { sensesOf } from "./wordNet";

const MOST = 6;

/** Speech that began before a sentence or ends after it leaves a quotation mark behind. */
function withoutLoneQuote(sentence: string): string {
  const marks = sentence.match(/["“”]/g) ?? [];
  return marks.length === 1 ? sentence.replace(/^["“]|["”]$/, "") : sentence;
}

/**
 * Sentences in which a word is used: one to remember it by, then from what can be read here and the dictionary. They
 * are translated for those who read Chinese. `order` brings others to the front: "memory", "dictionary" or the albums
 * of the articles.
 */
export function examplesOf(word: string, locale: string, order: string[] = []) {
  const rank = ({ key }: { key: string }) => order.indexOf(key) + 1 || order.length + 1;
  const inOrder = <One extends { key: string }>(all: One[]) => all.sort((a, b) => rank(a) - rank(b));

  const memorable = sentenceFor(word);
  const taught = memorable ? [{ key: "memory", text: memorable, source_name: "", source: "platform" }] : [];
  const read = linesWith(word).map(({ title, album, text }) => ({
    key: album,
    text: { english: withoutLoneQuote(text.english), chinese: withoutLoneQuote(text.chinese) },
    source_name: title.english,
    source: "platform",
  }));
  // "Despite" is a noun as well, which nobody is taught here.
  const kinds = entriesOf(word).map(({ pos }) => pos);
  const written = sensesOf(word)
    .filter(({ pos }) => kinds.length === 0 || kinds.includes(pos))
    .flatMap(({ examples }) => examples)
    .filter((sentence) => sentence.toLowerCase().includes(word))
    .map((english) => ({
      key: "dictionary",
      text: { english, chinese: "" },
      source_name: "",
      source: "ai",
    }));
  return inOrder([...taught, ...inOrder(read).slice(0, MOST / 2), ...written])
    .slice(0, MOST)
    .map(({ text, source_name, source }) => ({
      sentence: text.english,
      sentence_translation: locale.startsWith("zh") ? text.chinese : "",
      source_name,
      source,
      context_meaning: "",
      provenance_label: source_name,
    }));
}
