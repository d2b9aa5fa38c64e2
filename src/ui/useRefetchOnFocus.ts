import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef } from "react";
import { onAppStateChange } from "@/platform/appState";

/** Phones stop the timers of an app that sleeps: what went stale meanwhile is known a moment after it wakes. */
const WAKING_TIME = 300;

/**
 * Refetches a screen's query when the learner comes back to it, from another screen or from another app; its first
 * display loads by itself. `live` tells at that moment whether a refetch is wanted, as for data that has gone stale.
 */
export function useRefetchOnFocus(
  refetch: (options: { cancelRefetch: boolean }) => unknown,
  enabled = true,
  live = true,
): void {
  const isFirstFocus = useRef(true);
  const isLive = useRef(live);
  useEffect(() => {
    isLive.current = live;
  });

  useFocusEffect(
    // Its identity is the rule: a new operation or flag checks again while the screen has the focus.
    useCallback(() => {
      const comeBack = () => {
        // An answer that is on its way will do.
        if (enabled && isLive.current) refetch({ cancelRefetch: false });
      };
      if (isFirstFocus.current) isFirstFocus.current = false;
      else comeBack();

      let wasAway = false;
      let timer: ReturnType<typeof setTimeout> | undefined;
      const stop = onAppStateChange((state) => {
        clearTimeout(timer);
        if (state === "background") wasAway = true;
        if (state !== "active" || !wasAway) return;
        wasAway = false;
        timer = setTimeout(comeBack, WAKING_TIME);
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    }, [refetch, enabled]),
  );
}
