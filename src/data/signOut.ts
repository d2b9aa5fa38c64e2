type CleanUp = () => void | Promise<void>;

const cleanUps: CleanUp[] = [];

/** Adds what else to forget when an account leaves the device. Steps run in the order they were added. */
export function onSignOutCleanUp(step: CleanUp): void {
  cleanUps.push(step);
}

export function runSignOutCleanUps(): void {
  for (const step of cleanUps) {
    // Started at once, in order; a step that fails leaves the others their turn.
    (async () => step())().catch((error) => console.warn("[SignOut]", "clean-up failed:", error));
  }
}
