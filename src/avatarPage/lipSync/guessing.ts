import { CHINESE_PHONE, type TimedWord, type VisemeEvent } from "./lipSync";
import { phoneVisemes, usualDuration } from "./phones";
import { lookUp, normalizeLookupWord, type PronunciationDictionary } from "./pronunciation";

// Where a server tells only when words are spoken, or not even that, the mouth finds its shapes itself.

/** How letters usually sound. */
const LETTERS: [letters: RegExp, phones: string][] = [
  [/^(tch|ch)/, "CH"],
  [/^sh/, "SH"],
  [/^(j|dge)/, "JH"],
  [/^th/, "TH"],
  [/^gh/, ""],
  [/^(ph|ff?)/, "F"],
  [/^v/, "V"],
  [/^mm?/, "M"],
  [/^bb?/, "B"],
  [/^pp?/, "P"],
  [/^(ee|ea|ie)/, "IY1"],
  [/^(oo|ou|ew|u)/, "UW1"],
  [/^(ow|oa|o)/, "OW1"],
  [/^(ai|ay|ei|ey)/, "EY1"],
  [/^(au|aw)/, "AO1"],
  [/^a/, "AE1"],
  [/^e$/, ""],
  [/^e/, "EH1"],
  [/^i/, "IH1"],
  [/^y/, "IY0"],
  [/^(ss|[szc])/, "S"],
  [/^x/, "K S"],
  [/^ll?/, "L"],
  [/^rr?/, "R"],
  [/^w/, "W"],
  [/^ng/, "NG"],
  [/^(ck|[kq])/, "K"],
  [/^gg?/, "G"],
  [/^tt?/, "T"],
  [/^dd?/, "D"],
  [/^nn?/, "N"],
  [/^h/, "HH"],
];

function spell(word: string): string[] {
  const phones: string[] = [];
  for (let rest = word; rest; ) {
    const [letters, said] = LETTERS.find(([pattern]) => pattern.test(rest)) ?? [/^./, ""];
    phones.push(...said.split(" ").filter(Boolean));
    rest = rest.replace(letters, "");
  }
  return phones;
}

/** Chinese mouths open once a syllable. Which way is not looked up, but each character always has the same. */
const SYLLABLES = [
  [19, 2],
  [16, 6],
  [21, 1],
  [20, 8, 7],
  [15, 4],
  [14, 7],
  [12, 11],
];

/** Longer than this, and the mouth closes between two words. */
const PAUSE_MS = 90;

function shapesOf({ text, t, d = 0 }: TimedWord, owner: number, dictionary?: PronunciationDictionary) {
  const syllables = text.match(/\p{Script=Han}/gu);
  if (syllables) {
    return syllables.flatMap((character, index): VisemeEvent[] => {
      const ids = SYLLABLES[(character.codePointAt(0) ?? 0) % SYLLABLES.length] ?? [];
      const length = d / syllables.length;
      const start = t + index * length;
      const phone = CHINESE_PHONE + character;
      return ids.map((id, place) => ({
        id,
        t: start + (place * 0.3 + (place && 0.05)) * length,
        phone,
        owner,
      }));
    });
  }
  const [known] = lookUp(text, dictionary);
  const phones = known ?? spell(normalizeLookupWord(text));
  const usual = phones.reduce((sum, phone) => sum + usualDuration(phone), 0);
  let time = t;
  return phones.flatMap((phone): VisemeEvent[] => {
    const length = (usualDuration(phone) / usual) * d;
    const start = time;
    time += length;
    const ids = phoneVisemes(phone);
    return ids.map((id, place) => ({
      id,
      t: start + (place * length) / ids.length,
      phone,
      owner,
      ...(!known && { guess: true }),
    }));
  });
}

/** Shapes for words of which only the times are known. */
export function visemesOfWords(
  words: readonly TimedWord[],
  dictionary?: PronunciationDictionary,
): VisemeEvent[] {
  return words.flatMap((word, index) => {
    const end = word.t + (word.d ?? 0);
    const next = words[index + 1]?.t ?? Number.POSITIVE_INFINITY;
    const shapes = shapesOf(word, index, dictionary);
    return next - end > PAUSE_MS ? [...shapes, { id: 0, t: end }] : shapes;
  });
}

const MURMUR = [4, 19, 1, 14, 6, 21, 2, 15, 8, 20];
const MURMUR_MS = 130;

/** Some movement for a voice of which nothing is known but that it speaks. */
export const murmur = (fromMs: number, toMs: number): VisemeEvent[] => {
  const first = Math.ceil(fromMs / MURMUR_MS);
  const count = Math.max(0, Math.ceil(toMs / MURMUR_MS) - first);
  return Array.from({ length: count }, (_, index) => ({
    id: MURMUR[(first + index) % MURMUR.length] ?? 0,
    t: (first + index) * MURMUR_MS,
  }));
};
