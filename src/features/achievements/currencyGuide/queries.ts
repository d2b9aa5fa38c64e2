/*
 * Reads the ledger in numbered pages and works out from what has come whether another follows.
 */
import { useInfiniteQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getXpLedger } from "@/features/progress/api";

const PAGE_SIZE = 20;

/** What the learner earned, the latest first, read anew at each opening. */
export const useXpLedger = () =>
  useInfiniteQuery({
    queryKey: ["xpLedger"],
    queryFn: ({ pageParam: page }) => getXpLedger({ page, pageSize: PAGE_SIZE }),
    initialPageParam: 1,
    getNextPageParam: ({ page, total, items }, pages) => {
      // Of 51 entries, 20 and 40 loaded ask on, and 51 ends it. An empty page ends it, too, even
      // if the total promises more.
      const loaded = pages.reduce((count, one) => count + one.items.length, 0);
      return loaded < total && items.length > 0 ? page + 1 : undefined;
    },
    ...AT_EACH_VISIT,
    staleTime: 0,
  });
