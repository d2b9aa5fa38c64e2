import { followView, heightOf, lastRows } from "./rowWindow";

const keys = Array.from({ length: 2000 }, (_, index) => `row ${index}`);
const heights = new Map(keys.map((key) => [key, 100]));

test("only the rows near the view are drawn, and they change seldom", () => {
  const start = lastRows(keys.length);
  const away = followView(start, heights, keys, { top: 100_000, height: 600 });
  expect(away).toEqual({ first: 991, end: 1015 });
  expect(followView(away, heights, keys, { top: 100_300, height: 600 })).toBe(away);
  expect(followView(away, heights, keys, { top: 101_000, height: 600 })).toEqual({ first: 1001, end: 1025 });
  expect(heightOf(heights, keys, { first: 0, end: away.first })).toBe(99_100);
});

test("a short list is drawn whole", () => {
  const few = keys.slice(0, 3);
  expect(followView(lastRows(3), new Map(), few, { top: 0, height: 600 })).toEqual({ first: 0, end: 3 });
});
