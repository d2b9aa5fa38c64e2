import type { PodLabels } from "@/features/achievements/pods/labels";
import type { MyPods } from "@/features/achievements/pods/records";

/** What the learner lacks to make a pod, where it is the level. */
export const levelHint = ({ canCreate, currentLevel, createMinLevel }: MyPods, L: PodLabels) =>
  !canCreate && currentLevel < createMinLevel ? L.unlockHint(createMinLevel) : "";
