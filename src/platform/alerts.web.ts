import type { AlertButton, AlertOptions } from "./types";

export type { AlertButton };

interface OpenAlert extends AlertOptions {
  id: number;
  title: string;
  message?: string;
  /** Empty: the host gives it the one that closes it. */
  buttons: AlertButton[];
}

let queue: readonly OpenAlert[] = [];
let lastId = 0;
const listeners = new Set<() => void>();

function change(next: readonly OpenAlert[]): void {
  queue = next;
  for (const listener of [...listeners]) listener();
}

/** Browsers have no alert with buttons of their own, so they wait here for the alert host, one after the other. */
export function showAlert(
  title: string,
  message?: string,
  buttons: AlertButton[] = [],
  options?: AlertOptions,
): void {
  lastId += 1;
  change([...queue, { id: lastId, title, message, buttons, ...options }]);
}

/** The alert to draw now; the same object until it is answered. */
export const currentAlert = (): OpenAlert | null => queue[0] ?? null;

export function onAlertChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/**
 * Closes the alert and runs the button. Without a button (Escape, the back key) the cancel button answers, or the
 * only one; an alert that offers a choice without a way out stays. One that can be left closes without an answer.
 */
export function answerAlert(alert: OpenAlert, button?: AlertButton): void {
  if (!queue.includes(alert)) return;
  const { buttons, cancelable } = alert;
  const wayOut =
    buttons.find(({ style }) => style === "cancel") ?? (buttons.length === 1 ? buttons[0] : undefined);
  const answer = button ?? (cancelable ? undefined : wayOut);
  if (!answer && !cancelable && buttons.length > 0) return;
  change(queue.filter((open) => open !== alert));
  answer?.onPress?.();
}
