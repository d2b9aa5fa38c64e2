import type { ReactNode } from "react";
import { Platform } from "react-native";
import { FullWindowOverlay } from "react-native-screens";

/** Whether there is a place above modals for what is none itself. */
export const HAS_TOP_LAYER = Platform.OS === "ios";

interface TopLayerProps {
  /** VoiceOver reaches nothing else meanwhile. */
  isModal?: boolean;
  children: ReactNode;
}

export function TopLayer({ isModal = false, children }: TopLayerProps) {
  const reach = { unstable_accessibilityContainerViewIsModal: isModal };
  return HAS_TOP_LAYER ? <FullWindowOverlay {...reach}>{children}</FullWindowOverlay> : children;
}
