/*
 * Checks how a title is split into at most two lines, then how those lines are fitted to a given
 * width by breaking or shrinking.
 */
import { fitTitle, splitLessonTitle } from "./lessonTitle";

// "Chat with Jasmine" is estimated at 250.8 points against a limit of 209; both spaces give lines
// that fit, and the longer first line wins. Seven Chinese characters come to 210, just too wide,
// and of the equally uneven splits 3|4 and 4|3 the earlier one is kept. Fifteen have no split with
// both halves within the limit, so they stay whole.
test.each([
  [" ", []],
  ["Call with Kai", ["Call with Kai"]],
  ["Chat with Jasmine", ["Chat with", "Jasmine"]],
  ["Lesson 3 · Ordering food at a cafe", ["Lesson 3", "Ordering food at a cafe"]],
  ["Get to know each other · 3 min", ["Get to know", "each other · 3 min"]],
  ["第3课 · 在咖啡馆点餐", ["第3课", "在咖啡馆点餐"]],
  ["一二三四五六七", ["一二三", "四五六七"]],
  ["一二三四五六七八九十一", ["一二三四五", "六七八九十一"]],
  ["一二三四五六七八九十一二三四五", ["一二三四五六七八九十一二三四五"]],
  ["Donaudampfschifffahrt", ["Donaudampfschifffahrt"]],
])("%j", (title, lines) => {
  expect(splitLessonTitle(title)).toEqual(lines);
});

const MEET = ["Get to know", "each other · 3 min"];

// The second line of MEET is 269.4 points wide at full size and 215.5 at 0.8. That fits 224, so it
// shrinks; it does not fit 209, so it breaks at the dot.
test.each([
  ["at its full size", ["Lesson 3", "Ordering food"], 224, ["Lesson 3", "Ordering food"], [1]],
  ["smaller when that saves a row", MEET, 224, MEET, [0.8]],
  ["broken at its separator", MEET, 209, ["Get to know", "each other", "3 min"], [1]],
  ["small on the smallest phone", MEET, 154, ["Get to know", "each other", "3 min"], [0.8, 0.85]],
  [
    "with no word left alone",
    ["Lesson 5", "Asking for a way to"],
    194,
    ["Lesson 5", "Asking for", "a way to"],
    [1],
  ],
  ["in Chinese", ["第3课", "在雨天的咖啡馆里点茶"], 194, ["第3课", "在雨天的咖", "啡馆里点茶"], [1]],
  [
    "left as it is",
    ["Donaudampfschifffahrtsgesellschaft"],
    224,
    ["Donaudampfschifffahrtsgesellschaft"],
    [0.8],
  ],
])("a title is drawn %s", (_, lines, width, rows, scales) => {
  const fitted = fitTitle(lines, width);
  expect(fitted.rows).toEqual(rows);
  expect(scales).toContain(fitted.scale);
});
