import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import type { GamificationToday } from "./todayApi";

const RECORDS = [queryKeys.user.gamification(), queryKeys.gamification.vocabularyTrend()];

/** Records that are on screen are asked for at once, unless they wait with `refetchType`. */
const expire = (refetchType?: "none"): Promise<unknown> =>
  Promise.all(RECORDS.map((queryKey) => queryClient.invalidateQueries({ queryKey, refetchType })));

/** What a task earns is credited a little after it is done. */
const CREDIT_MS = 4000;
/** Several words are often marked in a row, and the server needs a moment for the end of a conversation. */
const PAUSE_MS = 700;

let credit: ReturnType<typeof setTimeout> | undefined;
let pause: ReturnType<typeof setTimeout> | undefined;

const isCreditOpen = () =>
  queryClient
    .getQueryData<GamificationToday>(queryKeys.user.today())
    ?.tasks?.some(({ completed, xpAwarded }) => completed && !xpAwarded) === true;

async function refresh(ask: () => Promise<unknown>) {
  clearTimeout(pause);
  clearTimeout(credit);
  await ask();
  if (!isCreditOpen()) return;
  clearTimeout(credit);
  credit = setTimeout(() => void expire(), CREDIT_MS);
}

function refreshAfterPause(ask: () => Promise<unknown>) {
  void expire("none");
  clearTimeout(pause);
  pause = setTimeout(() => void refresh(ask), PAUSE_MS);
}

/** After something that earned miles: the profile, the streak and the plan are old from now on, wherever they show. */
export const refreshProgress = (): Promise<void> => refresh(expire);

/** The same for what comes in quick succession: all is old at once, and is asked for when the learner pauses. */
export const refreshProgressAfterPause = (): void => refreshAfterPause(expire);

/**
 * The same while the learner reads on and marks more words. A task that is done is told on every screen; all else
 * stands on others, which ask for what is old when somebody comes to them.
 */
export const refreshTasksAfterPause = (): void =>
  refreshAfterPause(() => queryClient.refetchQueries({ queryKey: queryKeys.user.today(), type: "active" }));
