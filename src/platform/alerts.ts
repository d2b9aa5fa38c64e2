import { Alert } from "react-native";
import type { AlertButton, OpenAlert } from "./types";

export type { AlertButton, OpenAlert };

/** A system alert. Without buttons it has a single one that closes it. Callable from anywhere. */
export function showAlert(title: string, message?: string, buttons?: AlertButton[]): void {
  Alert.alert(title, message, buttons);
}

// The system draws its alerts itself, so the app's own alert host never has one to show.
export const currentAlert = (): OpenAlert | null => null;
export const onAlertChange =
  (_listener: () => void): (() => void) =>
  () => {};
export const answerAlert = (_alert: OpenAlert, _button?: AlertButton): void => {};
