import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/ui/useLatest";
import { getEncourageInbox, getMyPods, getPodDetail, setFeedPrivacy } from "./api";
import { createPodsKeeper } from "./podsKeeper";
import type { MyPods } from "./records";

const service = { getEncourageInbox, getMyPods, getPodDetail, setFeedPrivacy };

/** The learner's pods, for as long as they are looked at. `onPods` is told of a change also by an answer that comes later. */
export function usePods(onUnavailable?: () => void, onPods?: (pods: MyPods["pods"]) => void) {
  const tell = useLatest(onUnavailable);
  const [keeper] = useState(() => createPodsKeeper(service, () => tell.current?.(), onPods));
  useEffect(() => {
    void keeper.refreshPods();
    return () => {
      // Whoever has gone on is not to be called back.
      tell.current = undefined;
    };
  }, [keeper, tell]);
  return { ...useStore(keeper.store), keeper };
}
