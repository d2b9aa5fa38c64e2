import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";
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
  /** how far it was scrolled when it was last seen */
  const place = useRef(0);
  const viewOf = () => scroll.current?.getScrollableNode() as HTMLElement | undefined;

  useEffect(() => {
    const view = viewOf();
    const note = () => {
      place.current = view?.scrollTop ?? 0;
    };
    view?.addEventListener("scroll", note, { passive: true });
    return () => view?.removeEventListener("scroll", note);
  }, []);

  useLayoutEffect(() => {
    const view = viewOf();
    if (!view) return;
    view.style.setProperty("overflow-anchor", "none");
    const before = anchor.current;
    const shift = isOn && before?.row.isConnected ? before.row.offsetTop - before.top : 0;
    if (shift !== 0) {
      // Of a list that has become shorter, the browser itself has gone back to the new end.
      const isAtEnd = view.scrollTop + view.clientHeight >= view.scrollHeight - 1;
      view.scrollTop = (isAtEnd ? Math.max(place.current, view.scrollTop) : view.scrollTop) + shift;
    }
    place.current = view.scrollTop;
    anchor.current = findAnchor(view);
  });
  return {};
}
