import { pageCountOf, pagesTurnedOf } from "./pages";

test.each([
  ["dialogue", 95, 60, 3, 4],
  ["dialogue", 95, 59, 2, 4],
  ["dialogue", 95, 500, 4, 4],
  ["prose", 13, 6, 2, 3],
  ["prose", 0, 0, 1, 1],
] as const)("in a %s of %i lines, line %i stands on page %i of %i", (format, lines, line, page, pages) => {
  expect(pagesTurnedOf(format, lines, line)).toBe(page);
  expect(pageCountOf(format, lines)).toBe(pages);
});
