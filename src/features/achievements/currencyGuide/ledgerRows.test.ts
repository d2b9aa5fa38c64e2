/*
 * Checks the folding of reviews, the labels and the dates on rows flattened to one line of text
 * each.
 */
import { createMobileCoreTranslator } from "@/i18n/translator";
import { ledgerRows } from "./ledgerRows";

const t = createMobileCoreTranslator("en");
/**
 * Noon in UTC, so that the local date is the tenth in nearly every time zone.
 */
const DAY = "2027-03-10T12:00:00Z";

const rowsOf = (...earned: [eventType: string, xpDelta: number, createdAt?: string][]) =>
  ledgerRows(
    earned.map(([eventType, xpDelta, createdAt = DAY], index) => ({
      id: 100 - index,
      eventType,
      xpDelta,
      createdAt,
    })),
    t,
    "en",
  ).map(({ id, label, delta, time }) => [id, label, delta, time].join(" | "));

test("words learned in a row share a line, which anything else ends", () => {
  const word = ["gam_review_word_done", 2] as const;
  // Three reviews give 3 * 2 = 6 under the id of the first. The check-in ends that run, so the
  // last word stands alone.
  expect(rowsOf([...word], [...word], [...word], ["checkin_xp_base", 10], [...word])).toEqual([
    "100 | Learn · 3 words | +6 | 3/10/2027",
    "97 | Daily check-in | +10 | 3/10/2027",
    "96 | Learn words | +2 | 3/10/2027",
  ]);
});

test("what is not known, and days that are none, show as they came", () => {
  expect(rowsOf(["gift", 5, ""], ["gift", 5, "soon"])).toEqual([
    "100 | gift | +5 | -",
    "99 | gift | +5 | soon",
  ]);
});
