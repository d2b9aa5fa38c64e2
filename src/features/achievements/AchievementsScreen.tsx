import { useEffect, useState } from "react";
import { getMyPods, isPodDisabled } from "@/features/pods/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { EmptyState } from "@/ui/EmptyState";
import { latePart } from "@/ui/latePart";
import { Screen } from "@/ui/Screen";
import { AchievementsHeader, type AchievementsSegment } from "./AchievementsHeader";
import { MeAchievementsV2Screen } from "./MeAchievementsV2Screen";

const PodScreen = latePart(async () => (await import("@/features/pods/PodScreen")).PodScreen);

/** The tab: the learner's own achievements, and beside them those of others. */
export function AchievementsScreen() {
  const { t } = useMobileCoreI18n();
  const [selected, setSelected] = useState<AchievementsSegment>("mine");
  const [hasPods, setHasPods] = useHasPods();

  function dropPods() {
    setHasPods(false);
    setSelected("mine");
  }

  return (
    <Screen bleed={["top", "bottom"]}>
      <AchievementsHeader selected={selected} hasPods={hasPods} onSelect={setSelected} />
      {selected === "mine" ? <MeAchievementsV2Screen /> : null}
      {selected === "leaderboard" ? <EmptyState title={t("core_coming_soon")} /> : null}
      {selected === "pod" ? <PodScreen onUnavailable={dropPods} /> : null}
    </Screen>
  );
}

/** Whoever the server keeps pods from is not offered them. Any other failure is for the pods to show. */
function useHasPods() {
  const [hasPods, setHasPods] = useState(false);
  useEffect(() => {
    let isHere = true;
    getMyPods().then(
      () => isHere && setHasPods(true),
      (failure) => isHere && setHasPods(!isPodDisabled(failure)),
    );
    return () => {
      isHere = false;
    };
  }, []);
  return [hasPods, setHasPods] as const;
}
