import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/ui/useLatest";
import { getEncourageInbox, getMyPods, getPodDetail, setFeedPrivacy } from "./api";
import { createPodsKeeper } from "./podsKeeper";

const service = { getEncourageInbox, getMyPods, getPodDetail, setFeedPrivacy };

/** The learner's pods, for as long as they are looked at. */
export function usePods(onUnavailable?: () => void) {
  const tell = useLatest(onUnavailable);
  const [keeper] = useState(() => createPodsKeeper(service, () => tell.current?.()));
  useEffect(() => {
    void keeper.refreshPods();
    return () => {
      // Whoever has gone on is not to be called back.
      tell.current = undefined;
    };
  }, [keeper, tell]);
  return { ...useStore(keeper.store), keeper };
}
