import { useIsFocused } from "@react-navigation/native";
import { startTransition, useEffect, useReducer, useState } from "react";
import {
  getDiagnosticStorageInfo,
  getRecentDiagnosticEntries,
  subscribeAppDiagnostics,
} from "@/services/diagnostics/log";

/** The log may grow by hundreds of entries a second; a screen follows it at a pace that can be read. */
const PACE_MS = 250;

/** The newest entries and what the log takes on the device; `refresh` measures it again. */
export function useDiagnosticsLog() {
  const [entries, setEntries] = useState(getRecentDiagnosticEntries);
  const [storage, setStorage] = useState({ sizeKb: 0, fileCount: 0 });
  const [measurement, refresh] = useReducer((count: number) => count + 1, 0);
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!isFocused) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const follow = () => {
      timer = undefined;
      startTransition(() => setEntries(getRecentDiagnosticEntries()));
    };
    follow();
    const unsubscribe = subscribeAppDiagnostics(() => {
      timer ??= setTimeout(follow, PACE_MS);
    });
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  }, [isFocused]);

  useEffect(() => {
    if (!isFocused) return;
    let isWanted = true;
    getDiagnosticStorageInfo().then((info) => {
      if (isWanted) setStorage(info);
    });
    return () => {
      isWanted = false;
    };
  }, [entries, measurement, isFocused]);

  return { entries, storage, refresh };
}
