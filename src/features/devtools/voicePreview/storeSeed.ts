import { useLayoutEffect, useState } from "react";
import { onSignOutCleanUp } from "@/data/signOut";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { PlanCardData } from "@/features/tutors/planTypes";
import type { BoardSeed } from "./scenario";

// The screens read board and plan from the stores that real conversations use.

let liveSeeds = 0;
let saved: (() => void) | undefined;

function saveStores() {
  const [board, plan] = [useBlackboardStore.getState(), useLearningPlanStore.getState()];
  return () => {
    useBlackboardStore.setState(board, true);
    useLearningPlanStore.setState(plan, true);
  };
}

onSignOutCleanUp(() => {
  saved = undefined;
});

export function applySeed(
  { slides, currentVisible = true }: BoardSeed = { slides: [] },
  plan?: PlanCardData,
) {
  const board = (currentVisible && slides.at(-1)) || null;
  useBlackboardStore.setState({ slides, board, newSlideEpoch: slides.length });
  useLearningPlanStore.setState({
    data: plan ?? null,
    personaKey: null,
    change: null,
    changeEvents: [],
    planBoardOpen: false,
  });
}

/**
 * Puts a scenario's board and plan in place, and tells when they are there. A preview that replaces another one opens
 * before that has gone; what was there before the first comes back after the last.
 */
export function usePreviewStoreSeed(scenarioId: string, board?: BoardSeed, plan?: PlanCardData): boolean {
  const [isSeeded, setIsSeeded] = useState(false);
  useLayoutEffect(() => {
    if (liveSeeds === 0) saved = saveStores();
    liveSeeds += 1;
    applySeed(board, plan);
    setIsSeeded(true);
    return () => {
      liveSeeds -= 1;
      if (liveSeeds > 0) return;
      saved?.();
      saved = undefined;
    };
  }, [scenarioId]);
  return isSeeded;
}
