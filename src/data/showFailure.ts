import { type AlertButton, showAlert } from "@/platform/alerts";
import { failureMessage } from "./failureMessage";
import { isCancelled } from "./http";

/** Tells a person what went wrong; nothing, where nobody waits for the outcome any more. */
export function showFailure(
  title: string,
  failure: unknown,
  fallback?: string,
  buttons?: AlertButton[],
): void {
  if (!isCancelled(failure)) showAlert(title, failureMessage(failure, fallback ?? "") || undefined, buttons);
}
