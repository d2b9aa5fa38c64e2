/** Tells of every error and rejection that nothing caught. The browser's own report in the console stays. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): boolean {
  window.addEventListener("error", ({ error, message }) => {
    // Browsers report a size that settles one frame later as if it were an error.
    if (!message.startsWith("ResizeObserver loop")) listener(error ?? new Error(message), false);
  });
  window.addEventListener("unhandledrejection", ({ reason }) => listener(reason, false));
  return true;
}
