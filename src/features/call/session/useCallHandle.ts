/*
 * Joins a call's state, its caption lines, the plan board and the operations into one object,
 * renewed when either store changes.
 */
import { useSyncExternalStore } from "react";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { RealtimeSessionHandle, RealtimeSessionOperations, RealtimeSessionState } from "./callHandle";
import { captionLines } from "./captionLines";

/**
 * React calls both functions detached, so they must not rely on `this`, and `getState` must return
 * the same object until something changes.
 */
interface PlayedCall {
  getState(): RealtimeSessionState;
  subscribe(listener: () => void): () => void;
  operations: RealtimeSessionOperations;
}

/** A call, real or scripted, as its screen holds it. */
export function useCallHandle({ getState, subscribe, operations }: PlayedCall): RealtimeSessionHandle {
  const state = useSyncExternalStore(subscribe, getState);
  const { data: planBoard, planBoardOpen } = useLearningPlanStore();
  return { ...state, callDisplayLines: captionLines(state), planBoard, planBoardOpen, ...operations };
}
