import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useState } from "react";
import { onAppStateChange } from "@/platform/appState";

const MINUTE = 60_000;

/** The time for telling how long ago something was: screens stay open for days, and the learner comes back to them. */
export function useNow(): number {
  const [now, setNow] = useState(() => Date.now());
  useFocusEffect(
    useCallback(() => {
      const read = () => setNow(Date.now());
      read();
      const timer = setInterval(read, MINUTE);
      const stop = onAppStateChange((state) => state === "active" && read());
      return () => {
        clearInterval(timer);
        stop();
      };
    }, []),
  );
  return now;
}
