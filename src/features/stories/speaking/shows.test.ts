import type { SpeakingShow } from "./api";
import { buildShowMeta, filterShows, practicedShare } from "./shows";

const show = (fields: Partial<SpeakingShow>) =>
  ({ kind: "tv_show", doneUnits: 0, totalUnits: 0, ...fields }) as SpeakingShow;

test("a show is in progress between its first unit and its last", () => {
  const shows = [0, 1, 5].map((doneUnits) => show({ doneUnits, totalUnits: 5 }));
  expect(filterShows(shows, "filter_practicing")).toEqual([shows[1]]);
  expect(filterShows(shows, "filter_all")).toEqual(shows);
  expect(filterShows([...shows, show({ kind: "radio" })], "radio")).toHaveLength(1);
});

test("a third is 33 per cent, and nothing of nothing is none", () => {
  expect(practicedShare(show({ doneUnits: 1, totalUnits: 3 }))).toBe(33);
  expect(practicedShare(show({}))).toBe(0);
});

test("a show counts its parts in its own word, else as episodes", () => {
  const count = (episodes: number) => `${episodes} episodes`;
  const categories = [{ kind: "book", label: "Books" }];
  const lessons = show({ kind: "book", itemLabel: "lessons", totalUnits: 12 });
  expect(buildShowMeta(lessons, categories, count)).toBe("Books · 12 lessons");
  expect(buildShowMeta(show({ totalUnits: 3 }), categories, count)).toBe("3 episodes");
});
