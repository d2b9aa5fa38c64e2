import { sentenceFor } from "./taughtWords";
import { sensesOf } from "./wordNet";

const found = new Map<string, string>();

/** Words are filed in lower case. Learners read "January" and "English", but "may" where they are taught the verb. */
export function asWritten(word: string): string {
  const written = found.get(word) ?? write(word);
  found.set(word, written);
  return written;
}

function write(word: string): string {
  const senses = sensesOf(word);
  const names = senses.flatMap(({ name }) => name ?? []);
  const isOnlyName = names.length === senses.length;
  const sentence = sentenceFor(word)?.english;
  if (!sentence) return (isOnlyName && names[0]) || word;
  // Every word begins a sentence with a capital.
  const before = isOnlyName ? "" : String.raw`[\w,] `;
  return names.find((name) => new RegExp(`${before}\\b${name}\\b`).test(sentence)) ?? word;
}
