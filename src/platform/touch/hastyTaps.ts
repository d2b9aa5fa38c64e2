import { useState } from "react";
import { HASTY_TAP_MS } from "@/platform/types";

/**
 * For a view that opens over what was tapped: the second of two quick taps is not meant for what lies under the finger
 * by then. Spread over the view.
 */
export function useWithoutHastyTaps() {
  const [props] = useState(() => {
    // Not by the device's clock: once somebody had set it back, nothing could be tapped until then.
    let shownAt = 0;
    return {
      // The view comes and goes while its owner stays.
      ref() {
        shownAt = 0;
      },
      onLayout() {
        shownAt ||= performance.now();
      },
      onStartShouldSetResponderCapture: () => performance.now() - shownAt < HASTY_TAP_MS,
    };
  });
  return props;
}
