/** Later, when nothing moves any more. Safari does not know when it is idle; any later moment has to do. */
export function whenIdle(work: () => void): void {
  if (globalThis.requestIdleCallback) globalThis.requestIdleCallback(() => work());
  else setTimeout(work);
}
