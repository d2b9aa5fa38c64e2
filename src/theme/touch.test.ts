import { hitSlopForSize, resolveControlTypography, wordTokenHitSlop } from "./touch";

test.each([
  [20, undefined, 12],
  [43, undefined, 1],
  [44, undefined, 0],
  [60, undefined, 0],
  [24, 48, 12],
])("a control %i wide with the target %s reaches out by %i", (size, target, slop) => {
  expect(hitSlopForSize(size, target)).toEqual({ top: slop, bottom: slop, left: slop, right: slop });
});

test.each([
  ["a", 12],
  ["", 12],
  ["  I ", 12],
  ["word", 8],
  ["图书馆", 8],
  ["𠮷𠮷", 12],
  ["hello", 6],
])("the word %j reaches out sideways by %i", (word, side) => {
  expect(wordTokenHitSlop(word)).toEqual({ top: 8, bottom: 8, left: side, right: side });
});

test.each([
  [undefined, 20],
  [{ fontSize: 16, lineHeight: 30 }, 30],
  [{ fontSize: 16, lineHeight: 20 }, 23],
  [{ fontSize: 20 }, 28],
])("a label styled %j is never cut off: its lines are %i high", (style, lineHeight) => {
  expect(resolveControlTypography(style, "android")).toMatchObject({ lineHeight, includeFontPadding: false });
  expect(resolveControlTypography(style, "ios")).toEqual({});
});
