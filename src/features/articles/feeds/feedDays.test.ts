import { createMobileCoreTranslator } from "@/i18n/translator";
import { isTodayFeed, relativeDayLabel } from "./feedDays";

const t = createMobileCoreTranslator("en");

// At seven in the morning in Shanghai it is still the day before in UTC.
beforeEach(() => jest.useFakeTimers({ now: new Date("2027-03-09T07:00:00+08:00") }));
afterEach(() => jest.useRealTimers());

test.each([
  ["2027-03-09", true, "Today"],
  ["2027-03-08", true, "Today"],
  ["2027-03-07", false, "Yesterday"],
  ["2027-02-28", false, "8 days ago"],
  ["soon", false, "soon"],
])("the feed of %p", (feedDate, isToday, label) => {
  expect(isTodayFeed(feedDate)).toBe(isToday);
  expect(relativeDayLabel(feedDate, t)).toBe(label);
});
