import { type RefObject, useLayoutEffect, useRef } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";

interface Anchor {
  row: HTMLElement;
  top: number;
}

/** The first row that is seen. Empty boxes only keep room, and grow and shrink themselves. */
function findAnchor(view: HTMLElement): Anchor | undefined {
  const rows = [...(view.firstElementChild?.children ?? [])].slice(1) as HTMLElement[];
  const row = rows.find(
    (one) => one.childElementCount > 0 && one.offsetTop + one.offsetHeight > view.scrollTop,
  );
  return row && { row, top: row.offsetTop };
}

/**
 * What is read stays where it is when something comes above it; the first child of the content does not count. Not
 * every browser does so by itself, and those that do stop at the very top, where older things are loaded.
 */
export function useKeptPlace(scroll: RefObject<ScrollView | null>, isOn: boolean): Partial<ScrollViewProps> {
  const anchor = useRef<Anchor>(undefined);
  useLayoutEffect(() => {
    const view = scroll.current?.getScrollableNode() as HTMLElement | undefined;
    if (!view) return;
    view.style.setProperty("overflow-anchor", "none");
    const before = anchor.current;
    const shift = isOn && before?.row.isConnected ? before.row.offsetTop - before.top : 0;
    if (shift !== 0) view.scrollTop += shift;
    anchor.current = findAnchor(view);
  });
  return {};
}
