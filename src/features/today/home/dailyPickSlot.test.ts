/*
 * Checks dailyPickSlot with pairs of query results, the pick first and the feed second, and the
 * kind of slot each pair must give.
 */
import type { DailyPick } from "./api";
import { dailyPickSlot } from "./dailyPickSlot";

const pick = (status: string, articleId = "7") => ({
  data: { status, articleId } as DailyPick,
  isFetched: true,
});
const feed = {
  data: { days: [{ feedDate: "", items: [{ articleId: 3, title: "", body: "" }] }] },
  isFetched: true,
};
const noFeed = { data: { days: [] }, isFetched: true };
const asked = { isFetched: false };
/**
 * Fetched but without data, which is how a failed query looks to the function.
 */
const failed = { isFetched: true };

// A ready pick with an empty id counts as no pick, so the feed decides.
test.each([
  [pick("ready"), asked, "ready"],
  [pick("pending", ""), feed, "pending"],
  [pick("ready", ""), feed, "fallback"],
  [asked, feed, "fallback"],
  [pick("ready", ""), asked, "waiting"],
  [failed, asked, "waiting"],
  [failed, noFeed, "empty"],
  [pick("none"), failed, "empty"],
])("with %j and %j there is: %s", (pick, feed, kind) => {
  expect(dailyPickSlot(pick, feed).kind).toBe(kind);
});
