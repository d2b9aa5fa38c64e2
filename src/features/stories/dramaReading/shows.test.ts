import type { ReadingEpisodeStub, ReadingShow } from "./api";
import { activeTab, filterShows, readShare, recount } from "./shows";

const show = (fields: Partial<ReadingShow>) =>
  ({ kind: "tv_show", readUnits: 0, totalUnits: 0, readPages: 0, totalPages: 7, ...fields }) as ReadingShow;

test("a show is being read between its first page and its last", () => {
  const shows = [0, 3, 7].map((readPages) => show({ readPages }));
  expect(filterShows(shows, "filter_reading")).toEqual([shows[1]]);
  expect(filterShows([...shows, show({ kind: "book" })], "book")).toHaveLength(1);
  expect(filterShows(shows, "filter_all")).toEqual(shows);
});

test("a category that is not there leaves all shows on view", () => {
  const tabs = [{ key: "filter_all", label: "All" }];
  expect(activeTab(tabs, "tv_show")).toBe("filter_all");
  expect(activeTab([...tabs, { key: "tv_show", label: "Series" }], "tv_show")).toBe("tv_show");
});

test("more than everything is everything, and of nothing nothing is read", () => {
  expect(readShare(show({ readUnits: 4, totalUnits: 3 }))).toBe(100);
  expect(readShare(show({ readUnits: 1 }))).toBe(0);
});

test("a show whose last episode was just read is read, before the server says so", () => {
  const episode = { format: "prose", lineCount: 20 } as ReadingEpisodeStub;
  const episodes = [
    { ...episode, status: "read" as const, lastLineIndex: 0 },
    { ...episode, status: "reading" as const, lastLineIndex: 6 },
    { ...episode, status: "unread" as const },
  ];
  expect(recount(show({ episodes }))).toMatchObject({ readUnits: 1, readPages: 4 + 2 });
});
