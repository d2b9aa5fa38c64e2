/*
 * Matches the mouth shapes that a server sends with the sounds of the words spoken around the same
 * time, and refines the ids of those that match. A first pass lets each word claim shapes through
 * an edit distance, a second offers unclaimed shapes to unstressed vowels, and a last one goes
 * over the shapes and sets their ids. A word sees only what earlier ones have left, so words have
 * to come in order of time.
 */
import type { LipSyncResult, TimedWord, VisemeEvent } from "./lipSync";
import { EXTENDED_VISEMES, phoneVisemes, refineViseme, stressOf, weakVowelViseme } from "./phones";
import { lookUp, type PronunciationDictionary } from "./pronunciation";

interface ExpectedViseme {
  id: number;
  phone: string;
}

/** Something that the server has left out around a word costs next to nothing. */
const OUTSIDE = 0.05;
/**
 * Dearer than leaving one sound out (1), cheaper than leaving one out and putting one in within a
 * word (2).
 */
const DIFFERENT = 1.2;

/**
 * Finds the shapes that a word should have among those that the server has sent: as few as possible are changed, left
 * out or put in. `candidates` are places in the list of shapes.
 */
export function alignPhoneVisemes(
  expected: readonly ExpectedViseme[],
  candidates: readonly number[],
  visemes: readonly { id: number }[],
): { pairs: [expected: number, viseme: number][]; exact: boolean } {
  // Rows stand for sounds and columns for candidates, both shifted by one: row 0 and column 0 mean
  // that none is used yet.
  const cost = expected.map((_, row) => [row + 1]);
  cost.unshift([0, ...candidates.map((_, column) => OUTSIDE * (column + 1))]);
  const at = (row: number, column: number) => cost[row]?.[column] ?? 1e9;
  const idOf = (column: number) => visemes[candidates[column - 1] ?? -1]?.id;
  const steps: ("diagonal" | "up" | "left")[][] = [[]];
  for (let row = 1; row <= expected.length; row += 1) {
    const choices: ("diagonal" | "up" | "left")[] = ["up"];
    for (let column = 1; column <= candidates.length; column += 1) {
      const isSame = expected[row - 1]?.id === idOf(column);
      const diagonal = at(row - 1, column - 1) + (isSame ? 0 : DIFFERENT);
      const up = at(row - 1, column) + 1;
      // After the last sound further shapes cost as little as those before the first; between two
      // sounds each costs 1.
      const left = at(row, column - 1) + (row === expected.length ? OUTSIDE : 1);
      const choice = diagonal <= up && diagonal <= left ? "diagonal" : up <= left ? "up" : "left";
      choices.push(choice);
      cost[row]?.push({ diagonal, up, left }[choice]);
    }
    steps.push(choices);
  }

  const pairs: [number, number][] = [];
  let [row, column] = [expected.length, candidates.length];
  while (row > 0 && column > 0) {
    const step = steps[row]?.[column];
    const viseme = candidates[column - 1];
    // A diagonal step may also be a substitution, which yields no pair.
    if (step === "diagonal" && viseme !== undefined && expected[row - 1]?.id === idOf(column)) {
      pairs.push([row - 1, viseme]);
    }
    if (step !== "left") row -= 1;
    if (step !== "up") column -= 1;
  }
  const total = at(expected.length, candidates.length);
  // Even if every sound has a pair, one shape skipped inside the word costs 1 and rules `exact`
  // out, while nine skipped around it cost only 0.45.
  return { pairs, exact: pairs.length === expected.length && total < 0.5 };
}

/** Shapes behind which an unstressed vowel may hide. */
const WEAK_VOWEL_HOSTS = new Set([1, 4, 6, 7]);

interface WeakWord {
  index: number;
  vowel: string;
  candidates: number[];
}

/** Tells the server's shapes apart by the words that are spoken, so that a "th" is seen as one. */
export function alignWordsToVisemes(
  given: readonly VisemeEvent[],
  words: readonly TimedWord[],
  dictionary?: PronunciationDictionary,
): LipSyncResult {
  const visemes = given.map((viseme) => ({ ...viseme }));
  const phones: (string | undefined)[] = [];
  const owners = given.map(() => -1);
  const weakOnes = new Set<number>();
  const weakWords: WeakWord[] = [];
  let recognized = 0;

  words.forEach((word, index) => {
    const variants = lookUp(word.text, dictionary);
    const [from, to] = [word.t - 80, word.t + (word.d ?? 0) + 40];
    const candidates = visemes.flatMap(({ id, t }, place) =>
      phones[place] === undefined && id !== 0 && t >= from && t <= to ? [place] : [],
    );
    if (variants.length === 0 || candidates.length === 0) return;
    const tries = variants.map((sounds) => {
      const expected = sounds.flatMap((phone) => phoneVisemes(phone).map((id) => ({ id, phone })));
      return { sounds, expected, ...alignPhoneVisemes(expected, candidates, visemes) };
    });
    // If no way of saying the word fits exactly, the first is taken, however few pairs it has.
    const best = tries.find(({ exact }) => exact) ?? tries[0];
    if (!best) return;
    for (const [place, viseme] of best.pairs) {
      phones[viseme] = best.expected[place]?.phone;
      owners[viseme] = index;
    }
    // Of four expected shapes three must be found, since 2.4 is rounded up.
    if (best.pairs.length >= Math.ceil(best.expected.length * 0.6)) recognized += 1;
    const vowels = best.sounds.filter((phone) => stressOf(phone) !== "");
    const [vowel] = vowels;
    if (vowel && vowels.length === 1 && stressOf(vowel) === "0") weakWords.push({ index, vowel, candidates });
  });

  // Runs after all words have made their claims, so that a weak vowel cannot take a shape that a
  // later word needs.
  for (const { index, vowel, candidates } of weakWords) {
    const { t, d = 0 } = words[index] as TimedWord;
    const own = visemes.filter((_, place) => owners[place] === index).map((viseme) => viseme.t);
    for (const place of candidates) {
      if ((owners[place] ?? -1) > index) break;
      const viseme = visemes[place];
      if (!viseme || phones[place] !== undefined || !WEAK_VOWEL_HOSTS.has(viseme.id)) continue;
      const isNear = own.length === 0 || own.some((time) => Math.abs(time - viseme.t) <= 150);
      // For "the" at 0 lasting 120, a 6 at 50 passes: it lies between -40 and 80, and 50 ms from
      // the word's own 17.
      if (viseme.t < t - 40 || viseme.t > t + d - 40 || !isNear) continue;
      phones[place] = vowel;
      weakOnes.add(place);
    }
  }

  let before: VisemeEvent | undefined;
  visemes.forEach((viseme, place) => {
    const phone = phones[place];
    // Read before the id is refined, so that `before` keeps the id that was sent.
    const { id, t } = viseme;
    if (phone !== undefined) {
      viseme.id = weakOnes.has(place) ? weakVowelViseme(phone) : refineViseme(id, phone);
      viseme.phone = phone;
    } else if (id === 4 && before?.id === 8 && t - before.t <= 300) viseme.id = EXTENDED_VISEMES.ow2;
    before = id === 0 ? undefined : { id, t };
  });
  return { visemes, report: { words: words.length, recognized }, owners };
}
