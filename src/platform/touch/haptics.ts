import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
  selectionAsync,
} from "expo-haptics";
import type { HapticPrimitive } from "@/platform/types";

export type { HapticPrimitive };

const IMPACTS = {
  light: ImpactFeedbackStyle.Light,
  medium: ImpactFeedbackStyle.Medium,
  heavy: ImpactFeedbackStyle.Heavy,
};
const NOTIFICATIONS = {
  success: NotificationFeedbackType.Success,
  error: NotificationFeedbackType.Error,
  warning: NotificationFeedbackType.Warning,
};

/** Rejects when the device cannot give this feedback. */
export function playHaptic(primitive: HapticPrimitive): Promise<void> {
  switch (primitive.kind) {
    case "selection":
      return selectionAsync();
    case "impact":
      return impactAsync(IMPACTS[primitive.style]);
    case "notification":
      return notificationAsync(NOTIFICATIONS[primitive.type]);
  }
}
