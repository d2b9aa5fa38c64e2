const listeners = new Set<(on: boolean) => void>();
let query: MediaQueryList | undefined;

/** One query for the whole page, watched from the first question on. */
function setting(): MediaQueryList {
  if (!query) {
    query = window.matchMedia("(prefers-reduced-motion: reduce)");
    query.addEventListener("change", ({ matches }) => {
      for (const listener of [...listeners]) listener(matches);
    });
  }
  return query;
}

export const isReduceMotionOn = async (): Promise<boolean> => setting().matches;

export function onReduceMotionChange(listener: (on: boolean) => void): () => void {
  setting();
  // A fresh function a call, so that one listener may be added twice and removed once.
  const entry = (on: boolean) => listener(on);
  listeners.add(entry);
  return () => listeners.delete(entry);
}
