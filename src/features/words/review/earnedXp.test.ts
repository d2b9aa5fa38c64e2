import { scriptServer } from "@/data/scriptedServer";
import { fetchLatestXpLedgerId, sumReviewXpSince } from "./earnedXp";

/** A ledger whose newest entry has the number `last`; every tenth is not about a review. */
function openLedger(last: number) {
  return scriptServer(({ query }) => {
    const { page, pageSize } = query as { page: number; pageSize: number };
    const first = last - (page - 1) * pageSize;
    const items = Array.from({ length: Math.max(0, Math.min(pageSize, first)) }, (_, place) => ({
      id: first - place,
      eventType: (first - place) % 10 === 0 ? "checkin_xp_base" : "gam_review_word_done",
      xpDelta: 2,
    }));
    return { data: { items } };
  });
}

test.each([
  [0, 0, 0, 1],
  [20, 15, 8, 1],
  [100, 0, 180, 2],
  [150, 100, 90, 1],
  [250, 120, 234, 2],
  [900, 0, 540, 3],
])(
  "a ledger of %i entries, since number %i: %i points in %i requests",
  async (last, since, sum, requests) => {
    const sent = openLedger(last);
    expect(await fetchLatestXpLedgerId()).toBe(last);
    sent.length = 0;
    expect(await sumReviewXpSince(since)).toBe(sum);
    expect(sent).toHaveLength(requests);
  },
);
