/**
 * Supplies made-up weeks for the weekly card. Each is written as a short tuple with a string of
 * words, which is spread into named fields, and `weeklySummary` later joins it with a start date
 * and shapes it into the lists of a summary. Fixtures pair a last week with the one before it;
 * where that is undefined, there is nothing to compare with.
 */
interface WeeklyFixture {
  days: number;
  read: number;
  newWords: number;
  minutes: number;
  voice: number;
  articles: number;
  words: { name: string; value: number }[];
}

/** `words` are listed as "transfer 9, itinerary 6". */
const week = (
  [days, read, newWords, minutes, voice, articles]: [number, number, number, number, number, number],
  words = "",
): WeeklyFixture => ({
  days,
  read,
  newWords,
  minutes,
  voice,
  articles,
  words: [...words.matchAll(/(\w+) (\d+)/g)].map(([, name = "", value]) => ({ name, value: Number(value) })),
});

/**
 * Shared by every fixture that has a comparison. Against its 5 days, "normal" rises to 6 and
 * "light" falls to 3, so both directions can be seen.
 */
const BEFORE = week([5, 10_580, 34, 146, 3, 7], "boarding 5");

/** A last week, with the one before it for comparison. */
export const WEEKLY_FIXTURES = {
  normal: {
    last: week([6, 12_480, 46, 186, 5, 9], "transfer 9, itinerary 6, reservation 4"),
    before: BEFORE,
  },
  full: { last: week([7, 15_320, 58, 240, 7, 11], "transfer 11, luggage 7, itinerary 5"), before: BEFORE },
  light: { last: week([3, 6840, 18, 64, 1, 5], "boarding 4, gate 2"), before: BEFORE },
  first: { last: week([4, 5200, 21, 72, 2, 4], "reservation 6, receipt 3"), before: undefined },
  empty: { last: week([0, 0, 0, 0, 0, 0]), before: BEFORE },
};

/**
 * Derived from the fixtures, so a new one can be named in a scenario's script without touching
 * this type.
 */
export type WeeklyFixtureKey = keyof typeof WEEKLY_FIXTURES;

/**
 * Six and not seven, because the range names its last day and not the start of the next week.
 */
const SIX_DAYS = 518_400_000;

/** "3/3 – 3/9" for the week that begins on "2025-03-03". */
function weekRangeOf(weekStart: string): string {
  // A bare date is parsed as midnight UTC, so the UTC getters must read it back. Local ones would
  // show the day before in zones west of Greenwich.
  const begin = Date.parse(weekStart);
  return [begin, begin + SIX_DAYS]
    .map((moment) => new Date(moment))
    .map((date) => `${date.getUTCMonth() + 1}/${date.getUTCDate()}`)
    .join(" – ");
}

/** What the weekly card reads of a week's summary. */
export function weeklySummary(
  weekStart: string,
  { days, read, newWords, minutes, voice, articles, words }: WeeklyFixture,
) {
  // The last source takes what rounding leaves, so the three add up to `articles`: 9 gives 6
  // recommended, 1 manual and 2 ai.
  const recommended = Math.ceil(articles * 0.6);
  const manual = Math.floor((articles - recommended) / 2);
  const sources = { recommended, manual, ai: articles - recommended - manual };
  return {
    weekRange: weekRangeOf(weekStart),
    kpis: Object.entries({ readWords: read, newWords, checkinDays: days, studyMinutes: minutes }).map(
      ([key, value]) => ({ key, value }),
    ),
    practice: [
      { key: "voice", count: voice, minutes: voice * 9 },
      { key: "express", count: voice > 0 ? 2 : 0, minutes: 0 },
      { key: "review", count: days, minutes: 0 },
    ],
    inputSources: Object.entries(sources).map(([key, value]) => ({ key, value })),
    wordCloud: words,
  };
}
