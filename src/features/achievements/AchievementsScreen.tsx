import { useEffect, useState } from "react";
import { getMyPods, isPodDisabled } from "@/features/pods/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { EmptyState } from "@/ui/EmptyState";
import { Screen } from "@/ui/Screen";
import { AchievementsHeader, type AchievementsSegment } from "./AchievementsHeader";
import { MeAchievementsV2Screen } from "./MeAchievementsV2Screen";

/** The tab: the learner's own achievements, and beside them those of others. */
export function AchievementsScreen() {
  const { t } = useMobileCoreI18n();
  const [selected, setSelected] = useState<AchievementsSegment>("mine");
  const hasPods = useHasPods();
  return (
    <Screen bleed={["top", "bottom"]}>
      <AchievementsHeader selected={selected} hasPods={hasPods} onSelect={setSelected} />
      {selected === "mine" ? <MeAchievementsV2Screen /> : <EmptyState title={t("core_coming_soon")} />}
    </Screen>
  );
}

/** Whoever the server keeps pods from is not offered them. Any other failure is for the pods to show. */
function useHasPods(): boolean {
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
  return hasPods;
}
