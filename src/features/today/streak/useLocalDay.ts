import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useState } from "react";
import { onAppStateChange } from "@/platform/appState";
import { localDayKey } from "@/services/localDay";

/** Today's key. Screens stay open for days, so it is read anew whenever the learner comes back to them. */
export function useLocalDay(): string {
  const [day, setDay] = useState(() => localDayKey());
  useFocusEffect(
    useCallback(() => {
      const read = () => setDay(localDayKey());
      read();
      return onAppStateChange((state) => {
        if (state === "active") read();
      });
    }, []),
  );
  return day;
}
