import { resolveSeasons } from "./seasons";

const first: { id: string; season?: number } = { id: "a" };
const ninth = { id: "b", season: 10 };
const second = { id: "c", season: 2 };

test("the lowest season is shown until another one is chosen", () => {
  const episodes = [ninth, second, first];
  expect(resolveSeasons(episodes, null)).toMatchObject({ seasons: [1, 2, 10], season: 1, shown: [first] });
  expect(resolveSeasons(episodes, 10)).toMatchObject({ season: 10, shown: [ninth] });
  expect(resolveSeasons(episodes, 3)).toMatchObject({ season: 1 });
  expect(resolveSeasons([first], 2)).toMatchObject({ hasSeveral: false, season: 1, shown: [first] });
  expect(resolveSeasons([], null)).toMatchObject({ hasSeveral: false, season: 1, shown: [] });
});
