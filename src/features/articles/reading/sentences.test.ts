/*
 * Checks where texts are cut into sentences, and that the places in UTF-16 units and in UTF-8
 * bytes agree. Further cases cover the sorting of tokens into sentences, the joining of wordless
 * blocks for reading aloud, ranges given from outside, and the first sentence of a text.
 */
import { articleSentenceRanges, firstSentenceOf, sentenceRanges, splitIntoSentences } from "./sentences";

// Each row is start, end, byteStart, byteEnd. In "Café 好😀. " the é takes 1 unit but 2 bytes, 好 1
// and 3, the emoji 2 and 4: 10 units, 15 bytes.
test.each([
  [
    "Hello world. How are you?",
    [
      [0, 13, 0, 13],
      [13, 25, 13, 25],
    ],
  ],
  [
    "He said “Stop.” Then he left…  Really?! Yes.",
    [
      [0, 16, 0, 20],
      [16, 40, 20, 46],
      [40, 44, 46, 50],
    ],
  ],
  [
    "Café 好😀. Next",
    [
      [0, 10, 0, 15],
      [10, 14, 15, 19],
    ],
  ],
  ["   ", []],
])("%s has its sentences at the right places and bytes", (text, places) => {
  const ranges = sentenceRanges(text).map(({ start, end, byteStart, byteEnd }) => [
    start,
    end,
    byteStart,
    byteEnd,
  ]);
  expect(ranges).toEqual(places);
});

// A bar marks each expected cut and becomes a space in the text. "Mon." doesn't end a sentence
// before "9am", while "Tue." does before "Later".
test.each([
  "Mr. Smith met Dr. Lee on Jan. 5.|They left at 3 p.m. and ate.",
  "J. K. Rowling wrote it.|The U.S. team won.",
  "See you Mon. 9am?|Or Tue.|Later.",
  "Pi is 3.14.|Visit example.com now.",
  "我们走吧。|你好！|Good.",
  "Wait... then go.|Now.",
])("%s", (marked) => {
  const text = marked.replaceAll("|", " ");
  expect(sentenceRanges(text).map(({ start, end }) => text.slice(start, end).trim())).toEqual(
    marked.split("|"),
  );
});

test("a sentence holds the tokens that begin in it, and is read aloud from its first word", () => {
  const parts = (text: string) =>
    splitIntoSentences(text).map(({ text, byteStart, tokens }) => [
      text,
      byteStart,
      tokens.map(({ token }) => token).join(""),
      tokens[0]?.globalIndex,
    ]);
  expect(parts("Hello world. How are you?")).toEqual([
    ["Hello world.", 0, "Hello world. ", 0],
    ["How are you?", 13, "How are you?", 6],
  ]);
  expect(parts("  Hi there")).toEqual([["Hi there", 2, "  Hi there", 0]]);
  // "Yes" starts at byte 9: 6 for “好！” and 3 for the quote. The last sentence has no word token,
  // so it keeps the start of its first token, 17.
  expect(parts("好！“Yes!” … 12.")).toEqual([
    ["好！", 0, "好！", 0],
    ["“Yes!”", 9, "“Yes!” ", 2],
    ["… 12.", 17, "… 12.", 10],
  ]);
  // The second sentence lies within a token of the first.
  expect(parts("Stop!’Then")).toEqual([
    ["Stop!’", 0, "Stop!’Then", 0],
    ["Then", 8, "", undefined],
  ]);
  expect(parts(" \n ")).toEqual([]);
});

// Wordless blocks at the beginning join the first spoken sentence, later ones the sentence before
// them; a text without words is still one range.
test.each([
  ["One night|It was dark.|So dark.", "One night\n\nIt was dark. So dark."],
  ["He left.\n\n* * *|She stayed.", "He left.\n\n* * *\n\nShe stayed."],
  ["* * *\n\n— —\n\nHe left.|She stayed.\n\n…", "* * *\n\n— —\n\nHe left.\n\nShe stayed.\n\n…"],
  ["* * *", "* * *"],
])("an article is read aloud as %j", (marked, content) => {
  const ranges = articleSentenceRanges(content);
  expect(ranges.map(({ start, end }) => content.slice(start, end).trim()).join("|")).toBe(marked);
  // The merged ranges must still reach the last byte of the content.
  expect(ranges.at(-1)?.byteEnd).toBe(Buffer.byteLength(content));
});

test("the ranges of a read plan decide over the sentences", () => {
  const heading = { index: 0, start: 0, end: 5, byteStart: 0, byteEnd: 5 };
  // The end of 99 lies beyond the text and is cut off by `slice`. Both sentences after the heading
  // stay together, though the local rules would part them.
  const rest = { index: 1, start: 5, end: 99, byteStart: 5, byteEnd: 99 };
  const sentences = splitIntoSentences("One\n\nIt was dark. So dark.", "en", [heading, rest]);
  expect(sentences.map(({ text }) => text)).toEqual(["One", "It was dark. So dark."]);
});

// Only the first line counts, after leading white space, so a title without a full stop is
// returned whole.
test.each([
  ["\n  Mr. Lee went home. He slept.\nNext.", "Mr. Lee went home."],
  ["A title\nIt was dark.", "A title"],
  ["  ", ""],
])("%j begins with “%s”", (text, first) => {
  expect(firstSentenceOf(text)).toBe(first);
});
