import { useEffect, useEffectEvent, useRef } from "react";
import type { ScrollView, View } from "react-native";
import { measureInWindow } from "@/platform/measure";
import { useWindowSize } from "@/platform/windowSize";

/**
 * Keeps the gap that is filled in sight with a line above and below it, whatever the keyboard covers. A part of a text
 * has no place that could be asked for, but an empty view in it does: `mark` stands before the gap. `footer` is where
 * the sight ends.
 */
export function useGapInSight(gapIndex: number, lineHeight: number) {
  const scrollView = useRef<ScrollView>(null);
  const mark = useRef<View>(null);
  const footer = useRef<View>(null);
  const seen = useRef({ from: 0, height: 0 });
  const line = lineHeight * useWindowSize().fontScale;

  const show = useEffectEvent(() => {
    measureInWindow(mark.current, (_left, top) => {
      measureInWindow(footer.current, (_footerLeft, bottom) => {
        const { from, height } = seen.current;
        const room = Math.min(line, Math.max(0, height - 2 * line) / 2);
        // The gap may begin a line below its mark.
        const below = top + 2 * line + room - bottom;
        const above = bottom - height - (top - line - room);
        const step = below > 0 ? below : Math.min(0, -above);
        if (step !== 0) scrollView.current?.scrollTo({ y: Math.max(0, from + step) });
      });
    });
  });
  useEffect(() => show(), [gapIndex]);

  return {
    mark,
    footer,
    scroll: {
      ref: scrollView,
      scrollEventThrottle: 16,
      onScroll({ nativeEvent }: { nativeEvent: { contentOffset: { y: number } } }) {
        seen.current.from = nativeEvent.contentOffset.y;
      },
      /** The keyboard has come or gone. */
      onLayout({ nativeEvent }: { nativeEvent: { layout: { height: number } } }) {
        seen.current.height = nativeEvent.layout.height;
        show();
      },
    },
  };
}
