import type { ScrollViewProps } from "react-native";
import type { ScrollDrags } from "@/platform/types";

/** Tells how a scroll view is dragged. */
export const scrollDragProps = ({ onBegin, onEnd, onRest }: ScrollDrags): ScrollViewProps => ({
  onScrollBeginDrag: onBegin,
  onScrollEndDrag: ({ nativeEvent }) => onEnd(nativeEvent.velocity?.y ?? 0),
  onMomentumScrollEnd: onRest,
});
