let epoch = 0;
let consumed = 0;

/** The next state of the day is where everybody starts to compare from: nothing in it is celebrated. */
export function requestTaskRevealBaselineReset(): void {
  epoch += 1;
}

/** For the host of the reveal cards alone; the others compare epochs. */
export function consumeTaskRevealBaselineReset(): boolean {
  const isRequested = consumed !== epoch;
  consumed = epoch;
  return isRequested;
}

export const getTaskRevealBaselineEpoch = (): number => epoch;
