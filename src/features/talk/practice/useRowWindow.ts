import { useRef, useState } from "react";
import { followView, heightOf, lastRows, type RowSpan } from "./rowWindow";

/** By their names: rows that come above change every place in the list. */
interface NamedSpan {
  firstKey: string;
  /** nothing for "up to the newest" */
  endKey?: string;
}

/** Draws the rows about what is seen; the others only keep their room. */
export function useRowWindow(keys: readonly string[]) {
  const [named, setNamed] = useState<NamedSpan>();
  const [heights] = useState(() => new Map<string, number>());
  const view = useRef({ top: 0, height: 0 });

  const span = spanOf(named, keys);
  const above = heightOf(heights, keys, { first: 0, end: span.first });
  const below = heightOf(heights, keys, { first: span.end, end: keys.length });

  function show(next: RowSpan) {
    const isAtEnd = next.end === keys.length;
    setNamed({ firstKey: keys[next.first] ?? "", endKey: isAtEnd ? undefined : keys[next.end] });
  }

  return {
    span,
    above,
    below,
    measure(key: string, height: number) {
      heights.set(key, height);
    },
    scrolled(top: number, height: number) {
      view.current = { top, height };
      const next = followView(span, heights, keys, view.current);
      if (next !== span) show(next);
    },
    /** Before the way there, so that nothing is blank on arrival. */
    showNewest: () => setNamed(undefined),
  };
}

function spanOf(named: NamedSpan | undefined, keys: readonly string[]): RowSpan {
  const newest = lastRows(keys.length);
  if (!named) return newest;
  const first = keys.indexOf(named.firstKey);
  const end = named.endKey === undefined ? keys.length : keys.indexOf(named.endKey);
  // A round that was saved meanwhile can have another name.
  return first < 0 || end < 0 ? newest : { first, end };
}
