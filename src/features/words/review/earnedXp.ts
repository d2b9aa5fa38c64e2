import { getXpLedger } from "@/features/progress/api";

const REVIEW_XP_EVENT_TYPE = "gam_review_word_done";
const PAGE_SIZE = 100;
const MOST_PAGES = 3;

/** Where the ledger ends at the moment; 0 while it is empty. */
export async function fetchLatestXpLedgerId(): Promise<number> {
  const { items } = await getXpLedger({ page: 1, pageSize: 1 });
  return items[0]?.id ?? 0;
}

/** What reviews have earned since the ledger ended there. */
export async function sumReviewXpSince(id: number): Promise<number> {
  let sum = 0;
  for (let page = 1; page <= MOST_PAGES; page += 1) {
    const { items } = await getXpLedger({ page, pageSize: PAGE_SIZE });
    const newer = items.filter((item) => item.id > id);
    for (const { eventType, xpDelta } of newer) if (eventType === REVIEW_XP_EVENT_TYPE) sum += xpDelta;
    if (newer.length < PAGE_SIZE) break;
  }
  return sum;
}
