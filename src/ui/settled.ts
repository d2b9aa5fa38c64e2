import { queryClient } from "@/data/queryClient";
import { sleep, systemClock } from "@/platform/clock";
import { untilStill } from "@/platform/whenIdle";

const PAUSE_MS = 300;

let screensOnTheirWay = 0;

/** For as long as a screen has not come. Returns the end of it. */
export function countAsOnItsWay(): () => void {
  screensOnTheirWay += 1;
  return () => {
    screensOnTheirWay -= 1;
  };
}

/**
 * Until the screen is there with its data, and nothing moves. Whatever may be needed later is fetched from then on, so
 * that nothing the learner waits for has to share the network with it.
 */
export async function untilSettled(): Promise<void> {
  await untilStill();
  if (screensOnTheirWay === 0 && queryClient.isFetching() === 0) return;
  await sleep(systemClock, PAUSE_MS);
  return untilSettled();
}
