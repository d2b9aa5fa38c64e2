import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getMyPods, isPodDisabled } from "@/features/achievements/pods/api";
import type { MyPods } from "@/features/achievements/pods/records";
import { lateScreen } from "@/ui/lateScreen";
import { Screen } from "@/ui/Screen";
import { AchievementsHeader, type AchievementsSegment } from "./AchievementsHeader";
import { MeAchievementsV2Screen } from "./MeAchievementsV2Screen";

const LeaderboardScreen = lateScreen(
  () => import("@/features/achievements/leaderboard/LeaderboardScreen"),
  "LeaderboardScreen",
);
const PodScreen = lateScreen(() => import("@/features/achievements/pods/PodScreen"), "PodScreen");

/** The tab: the learner's own achievements, and beside them those of others. */
export function AchievementsScreen() {
  const [selected, setSelected] = useState<AchievementsSegment>("mine");
  const [{ hasPods, podName }, setOffer] = usePodOffer();
  const podCrossEntry = podName ? { podName, onPress: () => setSelected("pod") } : undefined;

  function dropPods() {
    setOffer(NO_PODS);
    setSelected("mine");
  }

  return (
    <Screen bleed={["top", "bottom"]}>
      <AchievementsHeader selected={selected} hasPods={hasPods} onSelect={setSelected} />
      {selected === "mine" ? <MeAchievementsV2Screen /> : null}
      {selected === "leaderboard" ? <LeaderboardScreen podCrossEntry={podCrossEntry} /> : null}
      {selected === "pod" ? (
        <PodScreen onUnavailable={dropPods} onPods={(pods) => setOffer(offerOf(pods))} />
      ) : null}
    </Screen>
  );
}

const NO_PODS = { hasPods: false, podName: "" };
const offerOf = (pods: MyPods["pods"]) => ({ hasPods: true, podName: pods[0]?.name ?? "" });

const OFFER = ["podOffer"];

/** Whoever the server keeps pods from is not offered them. Any other failure is for the pods to show. */
function usePodOffer() {
  const client = useQueryClient();
  const { data: offer = NO_PODS } = useQuery({
    queryKey: OFFER,
    queryFn: () =>
      getMyPods().then(
        ({ pods }) => offerOf(pods),
        (failure) => ({ hasPods: !isPodDisabled(failure), podName: "" }),
      ),
    ...AT_EACH_VISIT,
  });
  return [offer, (next: typeof NO_PODS) => void client.setQueryData(OFFER, next)] as const;
}
