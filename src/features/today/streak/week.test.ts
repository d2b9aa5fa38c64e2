import { cellsOf, switchMonth } from "./month";
import { monthsOf, weekOf } from "./week";

test.each([
  ["2027-03-07", "2027-03-01", 6, 0, [[2027, 3]]],
  ["2027-03-08", "2027-03-08", 0, 6, [[2027, 3]]],
  [
    "2026-01-01",
    "2025-12-29",
    3,
    3,
    [
      [2025, 12],
      [2026, 1],
    ],
  ],
])("the week of %s begins on %s", (today, monday, place, future, months) => {
  const week = weekOf(today);
  expect(week[0]?.dateStr).toBe(monday);
  expect(week.findIndex(({ isToday }) => isToday)).toBe(place);
  expect(week.filter(({ isFuture }) => isFuture)).toHaveLength(future);
  expect(monthsOf(week).map(({ year, month }) => [year, month])).toEqual(months);
});

test.each([
  [2026, 2, 0, 28],
  [2026, 8, 6, 31],
  [2028, 2, 2, 29],
])("the month %i-%i begins after %i empty places and has %i days", (year, month, before, days) => {
  const cells = cellsOf({ year, month });
  expect([cells.lastIndexOf("") + 1, cells.length - before]).toEqual([before, days]);
});

test("the year turns with the months", () => {
  expect(switchMonth({ year: 2026, month: 1 }, -1)).toEqual({ year: 2025, month: 12 });
  expect(switchMonth({ year: 2026, month: 12 }, 1)).toEqual({ year: 2027, month: 1 });
});
