import { useState } from "react";
import { HASTY_TAP_MS } from "@/platform/types";

/**
 * For a view that opens over what was tapped: the second of two quick taps is not meant for what lies under the finger
 * by then. Spread over the view.
 */
export function useWithoutHastyTaps() {
  const [props] = useState(() => {
    let shownAt = 0;
    return {
      // The view comes and goes while its owner stays.
      ref() {
        shownAt = 0;
      },
      onLayout() {
        shownAt ||= Date.now();
      },
      onStartShouldSetResponderCapture: () => Date.now() - shownAt < HASTY_TAP_MS,
    };
  });
  return props;
}
