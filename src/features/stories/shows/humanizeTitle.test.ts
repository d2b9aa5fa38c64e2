import { humanizeTitle } from "./humanizeTitle";

test.each([
  ["harbor-lights", "Harbor Lights"],
  ["night_shift--crew", "Night Shift Crew"],
  ["-sunrise-", "Sunrise"],
  ["Harbor-Lights", "Harbor-Lights"],
  ["sunrise", "sunrise"],
  ["  Sunrise  ", "Sunrise"],
  ["s01-e02", "S01 E02"],
  ["10-2", "10 2"],
  ["深夜-巴士", "深夜 巴士"],
  [null, ""],
])("the title %p reads %p", (title, shown) => {
  expect(humanizeTitle(title)).toBe(shown);
});
