/*
 * Checks the way from words and server shapes to a moving mouth: refining single ids, aligning
 * shapes with words, making shapes from word times alone, and blending them at a given moment. The
 * cases share one small dictionary, whose odd lines are there to be rejected.
 */
import { alignPhoneVisemes, alignWordsToVisemes } from "./alignment";
import { visemesOfWords } from "./guessing";
import { finishPhonedVisemes } from "./lipSync";
import { mouthAt } from "./mouthMotion";
import { phoneVisemes, refineViseme } from "./phones";
import { parsePronunciationDictionary } from "./pronunciation";

const dictionary = parsePronunciationDictionary(
  [
    "thing\tTI1G",
    "the\tD^0",
    "broken\tb?",
    "well\twe1l",
    "known\tno1n",
    "read\tri1d",
    "read\tre1d",
    "\tx",
    "bare",
  ].join("\n"),
);
/**
 * Only the final ids, for cases where sounds and owners do not matter.
 */
const ids = (...[times, words]: [[id: number, t: number][], { text: string; t: number; d: number }[]]) =>
  alignWordsToVisemes(
    times.map(([id, t]) => ({ id, t })),
    words,
    dictionary,
  ).visemes.map(({ id }) => id);

test("sounds have the shapes that a server names, or finer ones", () => {
  expect([phoneVisemes("ER0"), phoneVisemes("ER1"), phoneVisemes("OW1"), phoneVisemes("?")]).toEqual([
    [1, 13],
    [5],
    [8, 4],
    [0],
  ]);
  // The stress digit counts: 1 becomes 24 for "AH0" but stays 1 for "AH1".
  const cases = [
    [1, "ER0", 29],
    [1, "AH0", 24],
    [1, "AH1", 1],
    [19, "TH", 17],
    [19, "CH", 16],
    [19, "T", 19],
    [16, "ZH", 30],
  ] as const;
  for (const [id, phone, refined] of cases) expect(refineViseme(id, phone)).toBe(refined);
});

test("the words that are said tell the server's shapes apart", () => {
  // Words are counted, not lines: "read" has two lines but counts once, and the lines without a
  // word or a tab are skipped.
  expect(dictionary.size).toBe(6);
  // The word is kept, but "?" stands for no sound, so it cannot be decoded.
  expect(dictionary.get("broken")).toBeNull();
  // "thing", where the server cannot tell "th" from "t"
  expect(
    ids(
      [
        [19, 0],
        [6, 80],
        [20, 160],
        [0, 300],
      ],
      [{ text: "Thing!", t: 0, d: 250 }],
    ),
  ).toEqual([17, 6, 20, 0]);
  // the second way to say "read" fits
  const read = alignWordsToVisemes(
    [13, 4, 19].map((id, at) => ({ id, t: at * 80 })),
    [{ text: "read", t: 0, d: 240 }],
    dictionary,
  );
  expect(read.visemes.map(({ phone }) => phone)).toEqual(["R", "EH1", "D"]);
  expect(read).toMatchObject({ owners: [0, 0, 0], report: { words: 1, recognized: 1 } });
  // a weak vowel hides behind another shape
  expect(
    ids(
      [
        [17, 0],
        [6, 50],
      ],
      [{ text: "the", t: 0, d: 120 }],
    ),
  ).toEqual([17, 24]);
  // The compound is not in the dictionary and is put together from its parts: 7, 4, 14 for "well"
  // and 19, 8, 4, 19 for "known".
  const joined = [7, 4, 14, 19, 8, 4, 19].map((id, at): [number, number] => [id, at * 60]);
  expect(ids(joined, [{ text: "well-known", t: 0, d: 420 }])).toEqual([22, 4, 14, 19, 8, 26, 19]);
});

test("a vowel that glides on is seen without any word, but not over a silence", () => {
  expect(
    ids(
      [
        [8, 0],
        [4, 100],
        [8, 500],
        [0, 600],
        [4, 650],
      ],
      [],
    ),
  ).toEqual([8, 26, 8, 0, 4]);
  // The 6 before the "B" is skipped for 0.05, which leaves the match exact.
  const { pairs, exact } = alignPhoneVisemes([{ id: 21, phone: "B" }], [0, 1], [{ id: 6 }, { id: 21 }]);
  expect([pairs, exact]).toEqual([[[0, 1]], true]);
});

test("lips meet for every b, m and p, however short, and rest in silence", () => {
  const speech = [
    [4, 0],
    [21, 90],
    [2, 130],
    [0, 300],
  ].map(([id = 0, t = 0]) => ({ id, t }));
  const open = (ms: number) => mouthAt(speech, ms).up + mouthAt(speech, ms).down;
  // The 21 lasts from 90 to 130. With the lead of 30 ms, 90 and 100 are looked up at 120 and 130,
  // where the lips are held shut.
  expect(Math.min(...[80, 90, 100, 110].map(open))).toBeLessThan(0.5);
  expect(open(190)).toBeGreaterThan(12);
  expect(open(900)).toBeLessThan(0.5);
});

test("words of which only the times are known move the mouth, Chinese ones too", () => {
  const words = [
    { text: "thing", t: 0, d: 200 },
    { text: "blorf", t: 220, d: 200 },
    { text: "你好", t: 600, d: 400 },
  ];
  const { visemes, report } = finishPhonedVisemes(visemesOfWords(words, dictionary), words);
  expect(visemes[0]).toMatchObject({ id: 17, t: 0 });
  // Only 20 ms lie between the first two words, so the mouth stays in motion; 180 ms follow the
  // second, and nothing follows the last.
  expect(visemes.filter(({ id }) => id === 0).map(({ t }) => t)).toEqual([420, 1000]);
  expect(visemes.filter(({ phone }) => phone?.startsWith("zh:")).length).toBeGreaterThanOrEqual(4);
  // "blorf" is spelled out from its letters, and guessed sounds do not count as recognized.
  expect(report).toEqual({ words: 3, recognized: 2 });
});
