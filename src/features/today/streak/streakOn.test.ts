import { streakOn } from "./streakOn";

const at = (day: number) => new Date(2027, 2, day, 20).getTime();

test.each([
  ["today's record", { checkedToday: false }, 4, 12],
  ["yesterday's, checked in", { checkedToday: true }, 3, 12],
  ["yesterday's, still open then", { checkedToday: false }, 3, undefined],
  ["an older one", { checkedToday: true }, 2, undefined],
])("the days in a row from %s", (_, record, day, days) => {
  expect(streakOn("2027-03-04", { streakDays: 12, ...record }, at(day))).toBe(days);
});
