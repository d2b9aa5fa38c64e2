/*
 * Loads one pack through the query cache under a key of difficulty, slug and learning space, so a
 * change in one of them leads to a request of its own.
 */
import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { errorText } from "@/services/errorText";
import { getWordSnapPack } from "./api";
import type { WordSnapPackDetail } from "./packs";

const LOAD = {
  category: "api",
  errorCode: "WORDSNAP_PACK_LOAD_FAILED",
  operation: "wordsnap_pack_load",
  screen: "WordSnapGame",
} as const;

/** The pack with the words of one difficulty; without a difficulty, to choose one. */
export function useWordSnapPack(
  slug: string | undefined,
  learningSpaceId: number | undefined,
  difficulty: WordSnapPackDetail["difficulty"],
) {
  async function load(signal: AbortSignal) {
    try {
      const loaded = await getWordSnapPack(slug ?? "", difficulty, learningSpaceId, signal);
      // An answer for another difficulty would otherwise be cached under this key and played as
      // the chosen one.
      if (loaded.difficulty !== difficulty) throw new Error("WordSnap pack has another difficulty");
      return loaded;
    } catch (error) {
      const message = errorText(error);
      // A cancelled request is no failure worth a warning. The error is still thrown on, so the
      // query never takes it for data.
      if (!signal.aborted) console.warn("[WordSnap] getWordSnapPack failed", { slug, difficulty, message });
      throw error;
    }
  }
  const { data, error, refetch } = useQuery({
    queryKey: ["wordSnapPack", difficulty, slug, learningSpaceId],
    // Reading the signal is what lets the query library abort the request once nothing uses this
    // key any more.
    queryFn: ({ signal }) => withFailureReport(LOAD, () => load(signal)),
    enabled: Boolean(slug),
    retry: false,
    ...AT_EACH_VISIT,
  });
  // What is on the screen stays there.
  return { pack: data, failure: data ? null : error, reload: () => void refetch() };
}
