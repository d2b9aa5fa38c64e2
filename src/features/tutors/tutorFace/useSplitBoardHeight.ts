import { useEffect, useRef, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";
import type { SplitMode } from "./avatarCallLayout";

type Heights = Partial<Record<SplitMode, number>>;

const KEY = "selvano.voice.splitBoardHeight";

/** Broken texts throw. */
export function readHeights(text: string | null): Heights {
  const stored: unknown = JSON.parse(text ?? "{}");
  const heights: Heights = {};
  for (const mode of ["wide", "stacked"] as const) {
    const height = isRecord(stored) ? stored[mode] : undefined;
    if (typeof height === "number" && Number.isFinite(height) && height > 0)
      heights[mode] = Math.round(height);
  }
  return heights;
}

/** How high the learner wants the board, for each arrangement. */
export function useSplitBoardHeight() {
  const [heights, setHeights] = useState<Heights>({});
  // What is pulled and let go within one redraw is kept as well.
  const latest = useRef<Heights>({});

  useEffect(() => {
    let isHere = true;
    const take = (text: string | null) => {
      if (isHere) change({ ...readHeights(text), ...latest.current });
    };
    keyValueStore
      .getItem(KEY)
      .then(take)
      .catch(() => {});
    return () => {
      isHere = false;
    };
  }, []);

  function change(next: Heights) {
    latest.current = next;
    setHeights(next);
  }

  const commit = () => {
    keyValueStore.setItem(KEY, JSON.stringify(latest.current)).catch(() => {});
  };

  return {
    heights,
    /** While the finger moves. */
    setLive(mode: SplitMode, height: number) {
      const rounded = Math.round(height);
      if (rounded !== latest.current[mode]) change({ ...latest.current, [mode]: rounded });
    },
    /** The finger is up. */
    commit,
    reset(mode: SplitMode) {
      const { [mode]: _, ...others } = latest.current;
      change(others);
      commit();
    },
  };
}
