import type { View } from "react-native";
import { HASTY_TAP_MS } from "@/platform/types";

function ignoreHastyTaps(view: View | null) {
  const shownAt = performance.now();
  const ignore = (event: MouseEvent) => {
    // Keys and screen readers press what they mean.
    const isTap = event.detail > 0;
    // When the finger was there: a busy page hears of it later.
    if (isTap && event.timeStamp - shownAt < HASTY_TAP_MS) event.stopPropagation();
  };
  (view as HTMLElement | null)?.addEventListener("click", ignore, true);
}

const props = { ref: ignoreHastyTaps };

/**
 * For a view that opens over what was tapped: the second of two quick taps is not meant for what lies under the finger
 * by then. Spread over the view.
 */
export const useWithoutHastyTaps = () => props;
