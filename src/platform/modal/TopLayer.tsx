import type { ReactNode } from "react";
import { Platform } from "react-native";
import { FullWindowOverlay } from "react-native-screens";

/** Whether there is a place above modals for what is none itself. */
export const HAS_TOP_LAYER = Platform.OS === "ios";

export const TopLayer = ({ children }: { children: ReactNode }) =>
  HAS_TOP_LAYER ? <FullWindowOverlay>{children}</FullWindowOverlay> : children;
