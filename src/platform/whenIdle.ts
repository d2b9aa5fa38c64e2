import { sleep, systemClock } from "./clock";

/** Later, when nothing moves any more. Safari does not know when it is idle; any later moment has to do. */
export function whenIdle(work: () => void): void {
  if (globalThis.requestIdleCallback) globalThis.requestIdleCallback(() => work());
  else setTimeout(work);
}

/** In ms; less than that is left between the frames of a list that scrolls. */
const ROOM = 20;
const ATTEMPTS = 10;

/** Until there is room for work that would hold up a frame. Where something moves all the time, a second at most. */
export async function untilStill(): Promise<void> {
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    if ((await nextRoom()) > ROOM) return;
    await sleep(systemClock, 100);
  }
}

const nextRoom = () =>
  new Promise<number>((resolve) => {
    if (!globalThis.requestIdleCallback) setTimeout(resolve, 0, Number.POSITIVE_INFINITY);
    else globalThis.requestIdleCallback((deadline) => resolve(deadline.timeRemaining()));
  });
