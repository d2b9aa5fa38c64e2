import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef } from "react";

/**
 * Refetches a screen's query when the learner comes back to it; its first display loads by itself. `live` tells at
 * that moment whether a refetch is wanted, as for data that has gone stale.
 */
export function useRefetchOnFocus(refetch: () => unknown, enabled = true, live = true): void {
  const isFirstFocus = useRef(true);
  const isLive = useRef(live);
  useEffect(() => {
    isLive.current = live;
  });

  useFocusEffect(
    // Its identity is the rule: a new operation or flag checks again while the screen has the focus.
    useCallback(() => {
      if (isFirstFocus.current) isFirstFocus.current = false;
      else if (enabled && isLive.current) refetch();
    }, [refetch, enabled]),
  );
}
