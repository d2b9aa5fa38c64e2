/*
 * Checks how speech marks become a start time for each sentence, and how those times tell which
 * sentence is heard at a position and where to seek for a given one. The shared text is 25 bytes
 * long and its second sentence begins at byte 13.
 */
import {
  buildReadingTimeline,
  lowerBoundSpeechMark,
  resolveSeekPositionMillis,
  resolveSentenceIndex,
} from "./timeline";

const TEXT = "Hello world. How are you?";
const SENTENCES = [{ byteStart: 0 }, { byteStart: 13 }];
const MARKS = [
  { t: 0, b: 0 },
  { t: 900, b: 13 },
];

test("each sentence begins at the first mark inside it", () => {
  expect(buildReadingTimeline(TEXT, SENTENCES, MARKS)).toEqual({ mode: "exact", anchors: [0, 900] });
  // No mark need hit a sentence's first byte: for the sentence at 13, the first mark not before it
  // is at 17, which gives 950.
  const late = [
    { t: 30, b: 2 },
    { t: 40, b: 6 },
    { t: 950, b: 17 },
  ];
  expect(buildReadingTimeline(TEXT, SENTENCES, late).anchors).toEqual([30, 950]);
  expect(
    buildReadingTimeline(
      "“好。” Next",
      [{ byteStart: 3 }, { byteStart: 13 }],
      [
        { t: 5, b: 3 },
        { t: 7, b: 13 },
      ],
    ).anchors,
  ).toEqual([5, 7]);
});

// One bad mark, or one sentence without a mark of its own, empties the whole timeline. Two
// sentences at 0 leave the first an empty span, and no mark lies at or after 22.
test.each([
  ["no marks", SENTENCES, []],
  ["no sentences", [], MARKS],
  ["a mark at the end of the text", SENTENCES, [...MARKS, { t: 999, b: 25 }]],
  ["a mark that goes back in time", SENTENCES, [...MARKS, { t: 899, b: 14 }]],
  ["a mark that goes back in the text", SENTENCES, [...MARKS, { t: 999, b: 12 }]],
  [
    "half a millisecond",
    SENTENCES,
    [
      { t: 0.5, b: 0 },
      { t: 900, b: 13 },
    ],
  ],
  ["two sentences in one place", [{ byteStart: 0 }, { byteStart: 0 }], MARKS],
  ["a sentence in which nothing is spoken", [...SENTENCES, { byteStart: 22 }], MARKS],
])("%s: no sentence can be found in the sound", (_, sentences, marks) => {
  expect(buildReadingTimeline(TEXT, sentences, marks)).toEqual({ mode: "unavailable", anchors: [] });
});

const timeline = { mode: "exact" as const, anchors: [0, 900, 2000] };

// The 20 ms lead decides the borders: 879 + 20 stays below the anchor 900, 880 + 20 reaches it.
test.each([
  [-50, 0],
  [879, 0],
  [880, 1],
  [1979, 1],
  [1980, 2],
  [9000, 2],
  [Number.NaN, -1],
])("after %d ms sentence %d is lit", (position, sentence) => {
  expect(resolveSentenceIndex(timeline, position)).toBe(sentence);
});

test("the first sentence can be started without marks, others not", () => {
  const unavailable = buildReadingTimeline(TEXT, SENTENCES, []);
  expect([0, 1].map((index) => resolveSeekPositionMillis(unavailable, index))).toEqual([0, undefined]);
  const places = [0, 2, 3, 1.5, -1].map((index) => resolveSeekPositionMillis(timeline, index));
  expect(places).toEqual([0, 2000, undefined, undefined, undefined]);
  expect(resolveSentenceIndex(unavailable, 100)).toBe(-1);
});

test("the first mark at or after a place", () => {
  // Byte 14 is past the last mark, so the result is the length, 2.
  expect([0, 1, 13, 14].map((byte) => lowerBoundSpeechMark(MARKS, byte))).toEqual([0, 1, 1, 2]);
});
