/*
 * Runs the timed steps of a preview and makes sure that none outlives its screen. Each caller of
 * `usePreviewTimers` gets a group of its own, which it can cancel without touching others. A
 * scenario's timeline goes through such a group, and each step then reaches the screen's own state
 * by `apply` and the shared board and plan stores directly.
 */
import { useEffect, useState } from "react";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { PlanCardData, PlanChange } from "@/features/tutors/planTypes";
import type { VoicePreviewStep } from "./scenario";

export interface PreviewTimers {
  schedule(ms: number, step: () => void): void;
  cancelAll(): void;
}

function createTimers(): PreviewTimers {
  const timers = new Set<ReturnType<typeof setTimeout>>();
  return {
    schedule(ms, step) {
      timers.add(setTimeout(step, ms));
    },
    cancelAll() {
      for (const timer of timers) clearTimeout(timer);
      timers.clear();
    },
  };
}

/** Steps that belong together, and go with their screen. */
export function usePreviewTimers(): PreviewTimers {
  const [timers] = useState(createTimers);
  useEffect(() => timers.cancelAll, [timers]);
  return timers;
}

/** Plays what a scenario has in store, once. */
export function useScenarioTimeline<State>(
  timeline: VoicePreviewStep<State>[] | undefined,
  apply: (patch: Partial<State>) => void,
) {
  const { schedule, cancelAll } = usePreviewTimers();
  // `timeline` and `apply` must keep their identity between renders, or the steps start again from
  // the first.
  useEffect(() => {
    for (const step of timeline ?? []) schedule(step.atMs, () => runPreviewStep(step, apply));
    return cancelAll;
  }, [timeline, apply, schedule, cancelAll]);
}

export function runPreviewStep<State>(step: VoicePreviewStep<State>, apply: (patch: Partial<State>) => void) {
  const { patch, pushBoard, retractBoard, planChange } = step;
  if (patch) apply(patch);
  // Read before the push below, so `board` is the one that was there when the step began.
  const { board, applyBoardUpdate } = useBlackboardStore.getState();
  if (pushBoard) applyBoardUpdate({ board: { ...pushBoard, updatedAt: Date.now() } });
  if (retractBoard && board) applyBoardUpdate({ board: { ...board, visible: false } });
  if (planChange) pushPreviewPlanChange(planChange.change, planChange.data);
}

/**
 * Without `data` the plan stays as it is. Ids come from the counter inside the updater, so two
 * pushes in a row differ.
 */
export function pushPreviewPlanChange(change: PlanChange, data?: PlanCardData) {
  useLearningPlanStore.setState((state) => ({
    data: data ?? state.data,
    change,
    changeEvents: [...state.changeEvents, { id: state.nextChangeEventID, change }],
    nextChangeEventID: state.nextChangeEventID + 1,
  }));
}
