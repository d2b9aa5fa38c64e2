import { getResolvedLearningSpaceId } from "@/data/learningSpaceId";
import { onSignOutCleanUp } from "@/data/signOut";
import type { GamificationToday } from "./todayApi";

type First = { today: GamificationToday; spaceId: number } | "taken" | undefined;

let first: First;
onSignOutCleanUp(() => {
  first = undefined;
});

/** Keeps the first record since the start for whoever compares the next ones with it, and is loaded later. */
export function rememberFirstToday(today: GamificationToday): GamificationToday {
  first ??= { today, spaceId: getResolvedLearningSpaceId() };
  return today;
}

/** Gives it once, and not in another learning space, which has another plan. */
export function takeFirstToday(spaceId: number): GamificationToday | undefined {
  const kept = first;
  first = "taken";
  if (!kept || kept === "taken") return undefined;
  return kept.spaceId && kept.spaceId !== spaceId ? undefined : kept.today;
}
