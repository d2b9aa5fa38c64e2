import { useQueryClient } from "@tanstack/react-query";
import { useRef, useState } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";
import { queryKeys } from "@/data/queryKeys";
import { sleep, systemClock } from "@/platform/clock";
import { recentActivityKey } from "./queries";

/** So long the indicator shows at least. */
const LEAST_MS = 600;
const SETTLING_MS = 400;

/** Asks anew for what Home shows, when the learner pulls it down. */
export function useHomeRefresh() {
  const queryClient = useQueryClient();
  const [isRefreshing, setIsRefreshing] = useState(false);
  const scrollView = useRef<ScrollView>(null);
  const offset = useRef(0);

  async function start() {
    setIsRefreshing(true);
    const families = [
      queryKeys.curated.all,
      queryKeys.voice.all,
      queryKeys.user.gamification(),
      recentActivityKey,
    ];
    await Promise.allSettled([
      ...families.map((queryKey) => queryClient.invalidateQueries({ queryKey })),
      sleep(systemClock, LEAST_MS),
    ]);
    setIsRefreshing(false);
    // Where the system leaves the page hanging above its top.
    await sleep(systemClock, SETTLING_MS);
    if (offset.current < -1) scrollView.current?.scrollTo({ y: 0, animated: true });
  }

  return {
    isRefreshing,
    start,
    scrollView,
    handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      offset.current = nativeEvent.contentOffset.y;
    },
  };
}
