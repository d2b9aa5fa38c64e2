import { useRef } from "react";
import type { ViewProps } from "react-native";
import { HASTY_TAP_MS } from "@/platform/types";

/**
 * For a view that opens over what was tapped: the second of two quick taps is not meant for what lies under the finger
 * by then. Spread over the view.
 */
export function useWithoutHastyTaps(): ViewProps {
  const shownAt = useRef(0);
  return {
    onLayout() {
      shownAt.current ||= Date.now();
    },
    onStartShouldSetResponderCapture: () => Date.now() - shownAt.current < HASTY_TAP_MS,
  };
}
