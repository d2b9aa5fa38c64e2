import { Alert } from "react-native";
import type { AlertButton, AlertOptions } from "./types";

export type { AlertButton };

/** A system alert. Without buttons it has a single one that closes it. Callable from anywhere. */
export function showAlert(
  title: string,
  message?: string,
  buttons?: AlertButton[],
  options?: AlertOptions,
): void {
  Alert.alert(title, message, buttons, options);
}
