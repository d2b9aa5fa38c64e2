import { type RefObject, useLayoutEffect, useRef } from "react";

/** The value of the last redraw, for whatever is made once and called later. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
