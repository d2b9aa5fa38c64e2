interface SessionEnd {
  /** The learner has signed out on this device. Otherwise what they were writing waits for them, for nobody else. */
  isByHand: boolean;
}

type CleanUp = (end: SessionEnd) => void | Promise<void>;

const cleanUps: CleanUp[] = [];

/** Adds what else to forget when an account leaves the device. Steps run in the order they were added. */
export function onSignOutCleanUp(step: CleanUp): void {
  cleanUps.push(step);
}

export function runSignOutCleanUps(end: SessionEnd = { isByHand: true }): void {
  for (const step of cleanUps) {
    // Started at once, in order; a step that fails leaves the others their turn.
    (async () => step(end))().catch((error) => console.warn("[SignOut]", "clean-up failed:", error));
  }
}
