/*
 * Checks how sentences, chunks and marks are matched. The second chunk has the index 7 although it
 * stands at place 1, so a mix-up of index and place would show.
 */
import { chunkAfter, chunkForSentence, type ReadPlan, seekPosition, sentenceAt } from "./readPlan";

const sentence = (index: number, byteStart: number, byteEnd: number) => ({
  index,
  start: byteStart,
  end: byteEnd,
  byteStart,
  byteEnd,
});
const plan: ReadPlan = {
  version: 1,
  sentences: [sentence(0, 0, 40), sentence(1, 40, 90), sentence(2, 90, 100), sentence(3, 100, 250)],
  chunks: [
    { index: 0, byteStart: 0, byteEnd: 100 },
    { index: 7, byteStart: 100, byteEnd: 250 },
  ],
};
const chunk = {
  url: "",
  chunk: { byteStart: 0, byteEnd: 100 },
  marks: [
    { t: 0, b: 0 },
    { t: 900, b: 40 },
  ],
};
const last = { url: "", chunk: { byteStart: 100, byteEnd: 250 }, marks: [] };

test("a sentence is spoken in the chunk in which it begins", () => {
  expect([2, 3, 4].map((index) => chunkForSentence(plan, index)?.index)).toEqual([0, 7, undefined]);
  expect([chunk, last].map((one) => chunkAfter(plan, one)?.index)).toEqual([7, undefined]);
});

test("sentences are found in the sound by their marks, the first of a chunk without any", () => {
  const positions = plan.sentences.slice(0, 3).map((one) => seekPosition(chunk, one));
  // Sentence 2 begins at byte 90, after the last mark at byte 40, so its position is unknown.
  expect(positions).toEqual([0, 0.9, undefined]);
  expect(seekPosition(last, sentence(3, 100, 250))).toBe(0);
});

test.each([
  [0, 0],
  [0.879, 0],
  [0.88, 1],
  [9, 1],
])("after %d s of the first chunk sentence %d is lit", (position, index) => {
  // The mark at 900 ms counts as passed a little early, because sentenceAt adds HIGHLIGHT_LEAD_MS
  // to the position: 0.88 s is enough, 0.879 s is not.
  expect(sentenceAt(plan, chunk, position)?.index).toBe(index);
});

test("a chunk without marks lights its first sentence", () => {
  expect(sentenceAt(plan, last, 3)?.index).toBe(3);
});
