import { sentenceRanges } from "./sentences";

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
