import { useRef, useState } from "react";
import type { ScrollViewProps } from "react-native";

/** Less than this is left to scroll, or all of the text fits the screen. */
const END_DISTANCE = 200;
const FIT_TOLERANCE = 4;

type ScrollEvents = Pick<
  ScrollViewProps,
  "onScroll" | "onLayout" | "onContentSizeChange" | "scrollEventThrottle"
>;

/** Whether the reader has come to the end of the page; the events belong to its scroll view. */
export function useNearEnd(): [isNearEnd: boolean, events: ScrollEvents] {
  const [isNearEnd, setIsNearEnd] = useState(false);
  const page = useRef({ viewport: 0, content: 0, offset: 0 });

  function measure(change: Partial<typeof page.current>) {
    Object.assign(page.current, change);
    const { viewport, content, offset } = page.current;
    if (!viewport || !content) return;
    setIsNearEnd(content <= viewport + FIT_TOLERANCE || offset + viewport >= content - END_DISTANCE);
  }

  return [
    isNearEnd,
    {
      onScroll: ({ nativeEvent }) => measure({ offset: nativeEvent.contentOffset.y }),
      onLayout: ({ nativeEvent }) => measure({ viewport: nativeEvent.layout.height }),
      onContentSizeChange: (_width, content) => measure({ content }),
      scrollEventThrottle: 16,
    },
  ];
}
