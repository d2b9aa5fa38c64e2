import { once, readContent } from "../library";
import { asWritten } from "./asWritten";
import { examplesOf } from "./examples";
import { levelOf } from "./taughtWords";
import { allWords, entriesOf, isCommon } from "./wordMeanings";

/** A way to say a Chinese word in English. */
export interface Candidate {
  word: string;
  pos: string;
  register: string;
  /** What sets it apart from the others. */
  nuance: string;
  example: string;
  exampleTranslation: string;
}

/** A way to say a Chinese sentence in English. */
export interface Expression {
  text: string;
  style: string;
  note: string;
}

const bare = (chinese: string) => chinese.replace(/[\s，。！？、；：,.!?;:“”"'（）()…]/g, "");
/** "尴尬的" is also found as "尴尬". */
const stemOf = (chinese: string) => bare(chinese).replace(/(?<=..)[的地]$/, "");

/** What was written by hand: a line of Chinese, and under it the ways to say it. */
const waysToSay = once(() => {
  const blocks = readContent("waysToSay.txt")
    .trim()
    .split(/\n\s*\n/)
    .slice(1);
  return new Map(
    blocks.map((block): [string, string[][]] => {
      const [chinese = "", ...lines] = block.split("\n");
      return [stemOf(chinese), lines.map((line) => line.split(/ *\| */))];
    }),
  );
});

export function expressionsOf(chinese: string): Expression[] {
  const ways = waysToSay().get(stemOf(chinese)) ?? [];
  return ways
    .filter(({ length }) => length === 3)
    .map(([style = "", text = "", note = ""]) => ({ style, text, note }));
}

export const expressionPairs = () =>
  [...waysToSay()].flatMap(([chinese, ways]) =>
    ways.filter(({ length }) => length === 3).map(([, english = ""]) => ({ english, chinese })),
  );

interface Meaning {
  word: string;
  pos: string;
  english: string;
  /** 0 for what the word usually means */
  place: number;
}

const wordsByMeaning = once(() => {
  const found = new Map<string, Meaning[]>();
  for (const word of allWords()) {
    let place = 0;
    for (const { pos, meanings } of entriesOf(word)) {
      for (const { chinese, english } of meanings) {
        for (const one of new Set(chinese.split("，").map(stemOf))) {
          const others = found.get(one) ?? [];
          others.push({ word, pos, english, place });
          found.set(one, others);
        }
        place += 1;
      }
    }
  }
  return found;
});

const MOST = 5;

/** The usual words first. Empty for what no dictionary has. */
export function candidatesFor(chinese: string): Candidate[] {
  const written = (waysToSay().get(stemOf(chinese)) ?? [])
    .filter(({ length }) => length === 6)
    .map(([word = "", pos = "", register = "", nuance = "", example = "", exampleTranslation = ""]) => {
      return { word, pos, register, nuance, example, exampleTranslation };
    });
  const rank = ({ word, place }: Meaning) => place + (levelOf(word) ? 0 : isCommon(word) ? 1 : 4);
  const known = new Set(written.map(({ word }) => word));
  const found = (wordsByMeaning().get(stemOf(chinese)) ?? [])
    .toSorted((a, b) => rank(a) - rank(b))
    .filter(({ word }) => !known.has(word) && known.add(word));
  const listed = found.slice(0, Math.max(0, MOST - written.length)).map(({ word, pos, english }) => {
    const [example] = examplesOf(word, "zh");
    return {
      word: asWritten(word),
      pos,
      register: "",
      nuance: english,
      example: example?.sentence ?? "",
      exampleTranslation: example?.sentence_translation ?? "",
    };
  });
  return [...written, ...listed];
}
