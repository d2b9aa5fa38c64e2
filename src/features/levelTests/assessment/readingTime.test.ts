/*
 * Checks the time limits of the reading test on both sides of their minimum, and how a clock shows
 * seconds.
 */
import { formatClock } from "@/i18n/dates";
import { ctestBudget, passageAnswerBudget, passageReadBudget } from "./readingTime";

test("every part has its time", () => {
  // The space in front and the line breaks must not count as words. 100 words would give 80 s and
  // are raised to 90; 201 give 160.8, rounded up to 161.
  const words = (count: number) => ` ${"word \n".repeat(count)}`;
  expect([ctestBudget(5), ctestBudget(20)]).toEqual([60, 160]);
  expect([100, 200, 201].map((count) => passageReadBudget(words(count)))).toEqual([90, 160, 161]);
  expect([passageAnswerBudget(1), passageAnswerBudget(4)]).toEqual([60, 120]);
  expect([125, 9].map(formatClock)).toEqual(["2:05", "0:09"]);
});
