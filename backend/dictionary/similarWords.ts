import { once } from "../library";
import { levelOf } from "./taughtWords";
import { allWords, isCommon } from "./wordMeanings";

/** The usual words first, and of these the short ones. */
const byUse = once(() => {
  const rank = (word: string) => (levelOf(word) ? 0 : isCommon(word) ? 1 : 2);
  return [...allWords()]
    .filter((word) => /^[a-z'-]+$/.test(word))
    .map((word) => ({ word, rank: rank(word) }))
    .sort((a, b) => a.rank - b.rank || a.word.length - b.word.length);
});

export interface Suggestion {
  word: string;
  /** It is written otherwise: somebody may have mistyped it. */
  isSimilar: boolean;
}

/** What begins like this, and what somebody may have meant who mistyped a word. */
export function suggestWords(typed: string, limit: number): Suggestion[] {
  const beginning = byUse().filter(({ word }) => word.startsWith(typed));
  const exact = beginning.filter(({ word }) => word === typed);
  const found = [...exact, ...beginning.filter(({ word }) => word !== typed)]
    .slice(0, limit)
    .map(({ word }) => ({ word, isSimilar: false }));
  if (exact.length > 0 || found.length === limit) return found;
  const most = typed.length < 5 ? 1 : typed.length < 9 ? 2 : 3;
  const similar = byUse()
    .filter(({ word }) => Math.abs(word.length - typed.length) <= most && !word.startsWith(typed))
    .map(({ word, rank }) => ({ word, rank, mistakes: mistakesBetween(typed, word, most) }))
    .filter(({ mistakes }) => mistakes <= most)
    .sort((a, b) => a.mistakes + a.rank / 2 - (b.mistakes + b.rank / 2));
  return [...found, ...similar.map(({ word }) => ({ word, isSimilar: true }))].slice(0, limit);
}

/** Letters left out, added, exchanged or swapped with their neighbour. A wrong first letter is rare. */
export function mistakesBetween(typed: string, word: string, most: number): number {
  const wrongStart = typed[0] === word[0] ? 0 : 1;
  // It counts as a mistake, and once more for being rare.
  if (2 * wrongStart > most) return Number.POSITIVE_INFINITY;
  let before: number[] = [];
  let row = Array.from({ length: word.length + 1 }, (_, place) => place);
  for (let i = 1; i <= typed.length; i += 1) {
    const next = [i];
    for (let j = 1; j <= word.length; j += 1) {
      const isSame = typed[i - 1] === word[j - 1];
      const isSwapped = typed[i - 1] === word[j - 2] && typed[i - 2] === word[j - 1];
      next[j] = Math.min(
        (row[j] ?? 0) + 1,
        (next[j - 1] ?? 0) + 1,
        (row[j - 1] ?? 0) + (isSame ? 0 : 1),
        isSwapped ? (before[j - 2] ?? 0) + 1 : Number.POSITIVE_INFINITY,
      );
    }
    if (Math.min(...next) + wrongStart > most) return Number.POSITIVE_INFINITY;
    before = row;
    row = next;
  }
  return (row[word.length] ?? 0) + wrongStart;
}
