import { useIsFocused } from "@react-navigation/native";
import { useEffect, useReducer, useState, useSyncExternalStore } from "react";
import {
  getDiagnosticStorageInfo,
  getRecentDiagnosticEntries,
  subscribeAppDiagnostics,
} from "@/services/diagnostics/log";

/** The log may grow by hundreds of entries a second; a screen follows it at a pace that can be read. */
const PACE_MS = 250;

function followAtAPace(listener: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const unsubscribe = subscribeAppDiagnostics(() => {
    timer ??= setTimeout(() => {
      timer = undefined;
      listener();
    }, PACE_MS);
  });
  return () => {
    clearTimeout(timer);
    unsubscribe();
  };
}

/** The newest entries and what the log takes on the device; `refresh` measures it again. */
export function useDiagnosticsLog() {
  const entries = useSyncExternalStore(followAtAPace, getRecentDiagnosticEntries);
  const [storage, setStorage] = useState({ sizeKb: 0, fileCount: 0 });
  const [measurement, refresh] = useReducer((count: number) => count + 1, 0);
  const isFocused = useIsFocused();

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
