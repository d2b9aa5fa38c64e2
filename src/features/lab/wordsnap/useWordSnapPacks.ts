import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { errorText } from "@/services/errorText";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { listWordSnapPacks } from "./api";

const LOAD = {
  category: "api",
  errorCode: "WORDSNAP_LIBRARY_LOAD_FAILED",
  operation: "wordsnap_library_load",
  screen: "WordSnapLibrary",
} as const;

async function load(signal: AbortSignal) {
  try {
    return await listWordSnapPacks(undefined, signal);
  } catch (error) {
    const { status } = (error as { response?: { status?: number } }).response ?? {};
    if (!signal.aborted) console.warn("[WordSnap] listWordSnapPacks failed", errorText(error), status);
    throw error;
  }
}

/** The packs as they are at each visit: a game that has just been played changes them. */
export function useWordSnapPacks() {
  const { data, error, refetch } = useQuery({
    queryKey: ["wordSnapPacks"],
    queryFn: ({ signal }) => withFailureReport(LOAD, () => load(signal)),
    retry: false,
    ...AT_EACH_VISIT,
  });
  useRefetchOnFocus(refetch);
  // What is on the screen stays there.
  return { list: data, failure: data ? undefined : error, retry: () => void refetch() };
}
