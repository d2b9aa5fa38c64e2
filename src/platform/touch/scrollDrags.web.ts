import type { ScrollViewProps } from "react-native";
import type { ScrollDrags } from "@/platform/types";

/** Browsers tell neither the speed nor the end of a flight: whoever listens waits until nothing moves any more. */
export function scrollDragProps({ onBegin, onEnd }: ScrollDrags): ScrollViewProps {
  const flies = () => onEnd(Number.POSITIVE_INFINITY);
  const turns = () => {
    onBegin();
    flies();
  };
  const props = { onTouchStart: onBegin, onTouchEnd: flies, onWheel: turns };
  return props;
}
