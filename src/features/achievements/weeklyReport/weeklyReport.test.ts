/*
 * Checks the arithmetic behind the report without drawing anything: the thresholds of the
 * suggestions, the joining of sentences, the empty week, the offset and the heights of the bars.
 */
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import type { Translator } from "@/i18n/messages";
import { buildAiSummary } from "./aiSummary";
import { isEmptyWeek, readWeekOffset, segmentHeight } from "./week";

/**
 * Returns the key without its prefix and ignores the parameters, so the tests see which messages
 * were chosen, not their wording.
 */
const t: Translator = (key) => key.replace("weekly_ai_", "");

interface Figures {
  words?: number;
  newWords?: number;
  days?: number;
  voice?: number;
  review?: number;
}

/**
 * Builds a summary in which whatever is not given is 0. Its server text is a single blank, which
 * sends buildAiSummary down its own path; the suggestion beside it must then not appear.
 */
function weekOf({ words = 0, newWords = 0, days = 0, voice = 0, review = 0 }: Figures): WeeklySummary {
  const kpis = { readWords: words, newWords, checkinDays: days };
  return {
    weekRange: "3/8 – 3/14",
    rank: { current: 0, deltaFromLastWeek: 0 },
    ai: { summary: " ", suggestions: ["Not without a summary"] },
    kpis: Object.entries(kpis).map(([key, value]) => ({ key, value, delta: 0 })),
    daily: [{ words: 5, recommended: 5, self: 0, ai: 0, later: 0 }],
    inputSources: [{ key: "ai", name: "", value: 3 }],
    wordSources: [],
    topSites: [],
    wordCloud: [],
    practice: Object.entries({ voice, review }).map(([key, count]) => ({ key, count, minutes: 0 })),
  };
}

// The rows sit on the edges of the thresholds. In the second all four conditions hold, since days
// and voice default to 0, and the reading suggestion is the one cut off.
test.each<[string, Figures, string]>([
  ["a good week", { days: 7, voice: 5, newWords: 10, words: 2000 }, "sug_default"],
  ["no more than three", { newWords: 30, review: 10, words: 500 }, "sug_checkin sug_voice sug_review"],
  ["just enough reviews", { days: 5, voice: 3, newWords: 30, review: 15, words: 999 }, "sug_reading"],
  ["just few enough new words", { days: 5, voice: 3, newWords: 20, words: 1000 }, "sug_default"],
])("what is suggested after %s", (_, figures, suggestions) => {
  expect(buildAiSummary(t, weekOf(figures), "en").suggestions).toEqual(suggestions.split(" "));
});

// The last check also shows that the server's five suggestions are kept, although the app's own
// stop at three.
test("the app writes what the server did not, with blanks where the language has them", () => {
  const week = { ...weekOf({ voice: 1 }), wordCloud: [{ key: "tide", name: "tide", value: 2 }] };
  expect(buildAiSummary(t, week, "ko").summary).toBe("summary_base summary_voice summary_topic");
  expect(buildAiSummary(t, week, "zh-CN").summary).toBe("summary_basesummary_voicesummary_topic");
  const ai = { summary: " A calm week. ", suggestions: ["1", "2", "3", "4", "5"] };
  expect(buildAiSummary(t, { ...week, ai }, "en")).toEqual({ ...ai, summary: "A calm week." });
});

// The built week has words on a day and articles from a source, yet counts as empty until one
// review is added.
test("charts alone make no week", () => {
  expect(isEmptyWeek(weekOf({}))).toBe(true);
  expect(isEmptyWeek(weekOf({ review: 1 }))).toBe(false);
});

test.each([
  [2.7, 2],
  [-1, 0],
  ["1", 0],
  [undefined, 0],
])("a report opened with %p is that of %i weeks ago", (given, offset) => {
  expect(readWeekOffset(given)).toBe(offset);
});

// 1 of 1000 would round to 0 and is raised to 2, whereas a true 0 stays 0. 125 of 1000 gives 17.5,
// which rounds to 18.
test.each([
  [0, 1, 0],
  [1, 1000, 2],
  [1000, 1000, 140],
  [125, 1000, 18],
])("%i of %i words are %i high", (value, max, height) => expect(segmentHeight(value, max)).toBe(height));
