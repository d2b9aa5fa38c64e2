import { once } from "../library";
import { expressionPairs } from "./fromChinese";
import { allLines } from "./lines";
import { allTaughtWords } from "./taughtWords";
import { entriesOf } from "./wordMeanings";

const plain = (text: string) =>
  text
    .toLowerCase()
    .replaceAll("’", "'")
    .replace(/["“”]/g, "")
    .replace(/[.!?,;:\s]+$/, "")
    .trim();

const sentences = once(
  () =>
    new Map(
      [...allLines(), ...allTaughtWords().map(({ sentence }) => sentence), ...expressionPairs()]
        .filter(({ chinese }) => chinese)
        .map(({ english, chinese }) => [plain(english), chinese]),
    ),
);

/** A phrase or a sentence in Chinese, where somebody has written it in both languages. */
export function inChinese(text: string): string | undefined {
  const [entry] = entriesOf(plain(text));
  return sentences().get(plain(text)) ?? entry?.meanings.map(({ chinese }) => chinese).join("；");
}
