import type { HapticPrimitive } from "@/platform/types";

export type { HapticPrimitive };

// Vibration, pause, vibration … in milliseconds.
const IMPACTS = { light: [10], medium: [20], heavy: [35] };
const NOTIFICATIONS = { success: [15, 80, 25], warning: [25, 100, 15], error: [25, 60, 25, 60, 25] };

/** Phones' browsers vibrate, others do nothing. */
export async function playHaptic(primitive: HapticPrimitive): Promise<void> {
  const pattern =
    primitive.kind === "impact"
      ? IMPACTS[primitive.style]
      : primitive.kind === "notification"
        ? NOTIFICATIONS[primitive.type]
        : [5];
  // Before the first touch browsers refuse, and complain in the console.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(pattern);
}
