/** Tells of every error and rejection that nothing caught. The browser's own report in the console stays. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): boolean {
  window.addEventListener("error", ({ error, message }) => listener(error ?? new Error(message), false));
  window.addEventListener("unhandledrejection", ({ reason }) => listener(reason, false));
  return true;
}
