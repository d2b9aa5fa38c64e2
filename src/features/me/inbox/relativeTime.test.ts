import { createMobileCoreTranslator } from "@/i18n/translator";
import { formatRelativeTime } from "./relativeTime";

const t = createMobileCoreTranslator("en");
const NOW = Date.parse("2027-03-10T12:00:00Z");
const HOUR = 3600;

beforeEach(() => jest.useFakeTimers({ now: NOW }));

test.each([
  [-300, "Just now"],
  [59, "Just now"],
  [60, "1m ago"],
  [HOUR - 1, "59m ago"],
  [HOUR, "1h ago"],
  [24 * HOUR - 60, "23h ago"],
  [24 * HOUR, "1d ago"],
  [400 * 24 * HOUR, "400d ago"],
])("%i seconds ago", (seconds, text) => {
  expect(formatRelativeTime(new Date(NOW - seconds * 1000).toISOString(), t)).toBe(text);
});

test("no date, no text", () => expect(formatRelativeTime("soon", t)).toBe(""));
