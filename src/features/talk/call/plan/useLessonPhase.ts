import { useEffect, useState } from "react";
import type { PlanChange, PlanLesson } from "@/features/tutors/planTypes";
import { useLatest } from "@/ui/useLatest";
import { readTransition, type TransitionSnapshot } from "./planChanges";

export type LessonPhase = "idle" | "lesson_completed" | "lesson_exiting" | "plan_finishing";

const COMPLETED_MS = 4000;
const EXIT_MS = 420;
const FINISH_MS = 820;

interface LessonPhaseInput {
  lessons: readonly PlanLesson[];
  planStatus: string | undefined;
  /** what the sheet plays now */
  change: PlanChange | undefined;
  close: () => void;
  hidden: boolean;
}

/** How a finished lesson leaves the sheet: it is praised, goes, and the next one comes. */
export function useLessonPhase({ lessons, planStatus, change, close, hidden }: LessonPhaseInput) {
  const [phase, setPhase] = useState<LessonPhase>("idle");
  const [transitionSnapshot, setSnapshot] = useState<TransitionSnapshot>();
  const [justAdvanced, setJustAdvanced] = useState(false);
  const latest = useLatest({ lessons, planStatus, close });

  useEffect(() => {
    if (hidden) {
      setPhase("idle");
      setSnapshot(undefined);
      setJustAdvanced(false);
    } else if (change?.kind === "lesson_done") {
      setSnapshot(readTransition(change, latest.current.lessons, latest.current.planStatus));
      setPhase("lesson_completed");
    }
  }, [change, hidden, latest]);

  useEffect(() => {
    if (phase === "idle") return;
    function leave() {
      if (phase === "lesson_completed") {
        return setPhase(transitionSnapshot?.isPlanDone ? "plan_finishing" : "lesson_exiting");
      }
      if (phase === "plan_finishing") latest.current.close();
      else setJustAdvanced(true);
      setPhase("idle");
      setSnapshot(undefined);
    }
    const stay = { lesson_completed: COMPLETED_MS, lesson_exiting: EXIT_MS, plan_finishing: FINISH_MS };
    const timer = setTimeout(leave, stay[phase]);
    return () => clearTimeout(timer);
  }, [phase, transitionSnapshot, latest]);

  useEffect(() => {
    if (!justAdvanced) return;
    const timer = setTimeout(() => setJustAdvanced(false), EXIT_MS);
    return () => clearTimeout(timer);
  }, [justAdvanced]);

  return { phase, transitionSnapshot, justAdvanced };
}
