import { useEffect, useReducer, useState } from "react";
import { errorText } from "@/services/errorText";
import { getWordSnapPack } from "./api";
import { loadReported } from "./loadReported";
import type { WordSnapPackDetail } from "./packs";

const REPORT = {
  errorCode: "WORDSNAP_PACK_LOAD_FAILED",
  operation: "wordsnap_pack_load",
  screen: "WordSnapGame",
};

/** The pack with the words of one difficulty; without a difficulty, to choose one. */
export function useWordSnapPack(
  slug: string | undefined,
  learningSpaceId: number | undefined,
  difficulty: WordSnapPackDetail["difficulty"],
) {
  const [pack, setPack] = useState<WordSnapPackDetail>();
  const [failure, setFailure] = useState<unknown>();
  const [loads, reload] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    setPack(undefined);
    setFailure(undefined);
    if (!slug) return undefined;
    return loadReported({
      async request(signal) {
        const loaded = await getWordSnapPack(slug, difficulty, learningSpaceId, signal);
        if (loaded.difficulty !== difficulty) throw new Error("WordSnap pack has another difficulty");
        return loaded;
      },
      onLoaded: setPack,
      onFailed(error) {
        console.warn("[WordSnap] getWordSnapPack failed", { slug, difficulty, message: errorText(error) });
        setFailure(error);
      },
      report: REPORT,
    });
  }, [slug, learningSpaceId, difficulty, loads]);
  // While the new one is not asked for yet, the last one is still here.
  return { pack: pack?.difficulty === difficulty ? pack : undefined, failure, reload };
}
