import { hashKey } from "@tanstack/react-query";
import { MADE_UP_MARK, queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { requestTaskRevealBaselineReset } from "@/features/progress/celebrations/revealBaseline";
import type { GamificationToday } from "@/features/progress/todayApi";

const KEY = queryKeys.user.today();

/** What every screen takes for today, in place of the server's answers. */
let pinned: GamificationToday | undefined;
let real: GamificationToday | undefined;
let stopWatching: (() => void) | undefined;
let isWriting = false;
let writes = 0;

/** The mark changes with each write, so that everybody sees a change even when the same state comes twice. */
function writeToday(record: GamificationToday) {
  isWriting = true;
  writes += 1;
  try {
    queryClient.setQueryData(KEY, { ...record, [MADE_UP_MARK]: writes });
  } finally {
    isWriting = false;
  }
}

/** Holds today at a state: an answer of the server that comes meanwhile is covered at once. */
export function pinToday(record: GamificationToday): void {
  pinned = record;
  stopWatching ??= queryClient.getQueryCache().subscribe((event) => {
    if (!pinned || isWriting || event.type !== "updated" || event.query.queryHash !== hashKey(KEY)) return;
    if (event.action.type === "success" && !event.action.manual) writeToday(pinned);
  });
  writeToday(record);
}

/** The day as the server last told it, also while another one is pinned. */
export function currentRealToday(): GamificationToday | undefined {
  if (!pinned) real = queryClient.getQueryData<GamificationToday>(KEY);
  return real;
}

function forget() {
  stopWatching?.();
  stopWatching = undefined;
  pinned = undefined;
  real = undefined;
}

/** Gives the real day back, at once where it is known, and asks the server how it stands. */
export function releaseToday(): void {
  if (!pinned && !stopWatching) return;
  const known = real;
  forget();
  requestTaskRevealBaselineReset();
  if (known) {
    queryClient.setQueryData(KEY, known);
    void queryClient.invalidateQueries({ queryKey: KEY, exact: true });
  } else {
    void queryClient.resetQueries({ queryKey: KEY, exact: true });
  }
}

/** The account has left, and its day with it. */
export const dropPinnedToday = forget;
