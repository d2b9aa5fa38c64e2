let holds = 0;
let lock: Promise<WakeLockSentinel | undefined> | undefined;

function request(): void {
  if (holds > 0 && document.visibilityState === "visible") {
    lock = navigator.wakeLock?.request("screen").catch(() => undefined);
  }
}

/** Keeps the screen on until the returned function is called. */
export function keepAwake(): () => void {
  holds += 1;
  if (holds === 1) {
    request();
    // Browsers drop the lock whenever the page is hidden.
    document.addEventListener("visibilitychange", request);
  }
  let released = false;
  return () => {
    if (released) return;
    released = true;
    holds -= 1;
    if (holds > 0) return;
    document.removeEventListener("visibilitychange", request);
    void lock?.then((sentinel) => sentinel?.release());
    lock = undefined;
  };
}
