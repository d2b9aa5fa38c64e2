let stopActive: (() => void) | null = null;

/** Of the sample that was started last, wherever in the app. */
export function setActivePreview(stop: () => void) {
  stopActive = stop;
}

export function clearActivePreview(stop: () => void) {
  if (stopActive === stop) stopActive = null;
}

/** Silences the tutor's sample that is heard or on its way. */
export function stopActivePersonaPreview() {
  const stop = stopActive;
  stopActive = null;
  stop?.();
}
