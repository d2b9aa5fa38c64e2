/*
 * Checks the wording of elapsed time around the points where rounding moves it to the next unit,
 * and the order of grouped paragraphs.
 */
import { createMobileCoreTranslator } from "@/i18n/translator";
import { formatRelative } from "./history";
import { groupByParagraph } from "./paragraphs";

const t = createMobileCoreTranslator("en");
// Where the learner is: the day of a month ago is the one on their own calendar.
const NOW = Date.parse("2026-12-23T20:00:00");
const MINUTE = 60_000;

// 59.5 minutes round to 60, which is no longer told in minutes but as one hour. 29.5 days round to
// 30 and give the date, 11/24 at 08:00.
test.each([
  [-5, "just now"],
  [0.4, "just now"],
  [59.4, "59m ago"],
  [59.5, "1h ago"],
  [23.5 * 60, "1d ago"],
  [29.4 * 24 * 60, "29d ago"],
  [29.5 * 24 * 60, "11/24/2026"],
])("%s minutes ago reads as %s", (minutes, text) => {
  const stamp = new Date(NOW - minutes * MINUTE).toISOString();
  expect(formatRelative(stamp, NOW, "en-US", t)).toBe(text);
});

test("what is no date says nothing", () => expect(formatRelative("soon", NOW, "en", t)).toBe(""));

test("paragraphs stand in the order of their numbers, sentences in that of the list", () => {
  // Each index is the sentence's place in this list, so paragraph 1 holds 1 and 2.
  const sentences = [3, 1, 1, 2].map((paragraph, index) => ({ index, paragraph, target: "", native: "" }));
  expect(groupByParagraph(sentences).map((group) => group.map(({ index }) => index))).toEqual([
    [1, 2],
    [3],
    [0],
  ]);
});
