import { type Clock, systemClock } from "@/platform/clock";

const IDLE_MS = 300;
/** A finger that leaves the page more slowly than this leaves it at rest. */
const RESTING_SPEED = 0.05;

/** Tells when a scroll has come to rest, and where. */
export function createHeroSnapScheduler(snap: (offset: number) => void, clock: Clock = systemClock) {
  let lastOffset = 0;
  let lastScroll = 0;
  let stopWaiting: (() => void) | undefined;

  function cancel() {
    stopWaiting?.();
    stopWaiting = undefined;
  }

  function onScroll(offset: number) {
    lastOffset = offset;
    lastScroll = clock.now();
  }

  function waitForRest(ms: number) {
    stopWaiting = clock.after(ms, () => {
      stopWaiting = undefined;
      const rest = IDLE_MS - (clock.now() - lastScroll);
      if (rest > 0) waitForRest(rest);
      else snap(lastOffset);
    });
  }

  return {
    onScroll,
    beginDrag: cancel,
    endDrag(offset: number, velocity: number) {
      cancel();
      onScroll(offset);
      if (Math.abs(velocity) <= RESTING_SPEED) snap(offset);
      else waitForRest(IDLE_MS);
    },
    momentumEnd(offset: number) {
      cancel();
      onScroll(offset);
      snap(offset);
    },
    dispose: cancel,
  };
}

export type HeroSnapScheduler = ReturnType<typeof createHeroSnapScheduler>;
