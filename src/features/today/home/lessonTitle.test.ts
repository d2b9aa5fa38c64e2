import { splitLessonTitle, titleScale } from "./lessonTitle";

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

test("a title shrinks when that saves a line, and never below what can be read", () => {
  expect(titleScale(["Lesson 3", "Ordering food"], 224)).toBe(1);
  expect(titleScale(["Get to know", "each other · 3 min"], 224)).toBeLessThan(0.9);
  expect(titleScale(["Lesson 3", "A very long name of a lesson that has no end"], 224)).toBe(0.8);
});
