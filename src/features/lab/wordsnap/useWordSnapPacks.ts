import { useEffect, useReducer, useState } from "react";
import { errorText } from "@/services/errorText";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { listWordSnapPacks } from "./api";
import { loadReported } from "./loadReported";
import type { WordSnapPackList } from "./packs";

const REPORT = {
  errorCode: "WORDSNAP_LIBRARY_LOAD_FAILED",
  operation: "wordsnap_library_load",
  screen: "WordSnapLibrary",
};

/** The packs as they are at each visit: a game that has just been played changes them. */
export function useWordSnapPacks() {
  const [list, setList] = useState<WordSnapPackList>();
  const [failure, setFailure] = useState<unknown>();
  const [loads, reload] = useReducer((count: number) => count + 1, 0);
  useRefetchOnFocus(reload);
  useEffect(() => {
    setFailure(undefined);
    return loadReported({
      request: (signal) => listWordSnapPacks(undefined, signal),
      onLoaded: setList,
      onFailed(error) {
        const { status } = (error as { response?: { status?: number } }).response ?? {};
        console.warn("[WordSnap] listWordSnapPacks failed", errorText(error), status);
        setFailure(error);
      },
      report: REPORT,
    });
  }, [loads]);
  // What is on the screen stays there.
  return { list, failure: list ? undefined : failure, retry: reload };
}
