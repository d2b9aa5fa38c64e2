import { useLayoutEffect, useRef, useState } from "react";

/**
 * The way of the top page out of a stack that belongs to an owner: first it slides out, then the owner is asked to
 * remove it. That is once a page, however often back is pressed, and not at all when the owner was faster.
 */
export function usePagePop(topKey: string | undefined, onPopPage: (() => void) | undefined) {
  const [leavingKey, setLeavingKey] = useState<string>();
  // A page that leaves the tree reports with what it knew before.
  const latest = useRef({ topKey, onPopPage });
  useLayoutEffect(() => {
    latest.current = { topKey, onPopPage };
  });

  return {
    isLeaving: topKey !== undefined && leavingKey === topKey,
    startPop: () => setLeavingKey(topKey),
    finishPop: (key: string) => {
      setLeavingKey(undefined);
      if (key === latest.current.topKey) latest.current.onPopPage?.();
    },
  };
}
