import type { View } from "react-native";

/** For a control that takes presses all the same. Gives the way back. */
export function announceAsDisabled(control: View | null): () => void {
  const element = control as unknown as HTMLElement | null;
  element?.setAttribute("aria-disabled", "true");
  return () => element?.removeAttribute("aria-disabled");
}
