import { useEffect, useRef, useState } from "react";
import type { LivePlan, PlanChangeEvent, PlanLesson } from "@/features/tutors/planTypes";
import { useLatest } from "@/ui/useLatest";
import { cleanQueuedChanges, shouldAutoClose, shouldQueueAnimation } from "./planChanges";
import { useLessonPhase } from "./useLessonPhase";
import { useNewChanges } from "./useNewChanges";

const POINT_MS = 700;
const SETTLE_MS = 180;
const CLOSE_AFTER_MS = 3000;

interface PlayedChangesInput {
  visible: boolean;
  onClose: () => void;
  plan: LivePlan | null | undefined;
  lessons: readonly PlanLesson[];
  changes: readonly PlanChangeEvent[];
  onConsumeChangesThrough?: (id: number) => void;
}

/** Plays what happens in the plan while the sheet is open, one after another, and closes it afterwards. */
export function usePlayedChanges({
  visible,
  onClose,
  plan,
  lessons,
  changes,
  onConsumeChangesThrough,
}: PlayedChangesInput) {
  const [queue, setQueue] = useState<PlanChangeEvent[]>([]);
  const [active, setActive] = useState<PlanChangeEvent>();
  const [isSettling, setIsSettling] = useState(false);
  const [closesItself, setClosesItself] = useState(false);
  const latest = useLatest(onClose);
  const close = () => latest.current();
  const takeNew = useNewChanges();
  const lessonPhase = useLessonPhase({
    lessons,
    planStatus: plan?.status,
    change: active?.change,
    close,
    hidden: !visible,
  });
  const { phase } = lessonPhase;

  useEffect(() => {
    const fresh = takeNew(changes);
    const last = fresh.at(-1);
    if (!last) return;
    if (visible) {
      const played = fresh.filter(({ change }) => shouldQueueAnimation(change));
      setQueue((waiting) => cleanQueuedChanges([...waiting, ...played]));
      if (fresh.some(({ change }) => shouldAutoClose(change))) setClosesItself(true);
    }
    onConsumeChangesThrough?.(last.id);
  }, [changes, onConsumeChangesThrough, visible, takeNew]);

  useEffect(() => {
    if (visible) return;
    setQueue([]);
    setActive(undefined);
    setIsSettling(false);
    setClosesItself(false);
  }, [visible]);

  useEffect(() => {
    const [next, ...rest] = queue;
    if (active || isSettling || !next) return;
    setActive(next);
    setQueue(rest);
  }, [active, isSettling, queue]);

  useEffect(() => {
    const kind = active?.change.kind;
    if (kind !== "enter" && kind !== "point_done") return;
    const timer = setTimeout(
      () => {
        setActive(undefined);
        setIsSettling(kind === "point_done");
      },
      kind === "point_done" ? POINT_MS : 0,
    );
    return () => clearTimeout(timer);
  }, [active]);

  useEffect(() => {
    if (!isSettling) return;
    const timer = setTimeout(() => setIsSettling(false), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [isSettling]);

  // A finished lesson is over once its card has come and gone.
  const wasShown = useRef(false);
  useEffect(() => {
    if (phase === "idle" && wasShown.current) setActive(undefined);
    wasShown.current = phase !== "idle";
  }, [phase]);

  const isDone = phase === "idle" && !active && queue.length === 0;
  useEffect(() => {
    if (!visible || !closesItself || !isDone) return;
    const timer = setTimeout(() => {
      setClosesItself(false);
      latest.current();
    }, CLOSE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [visible, closesItself, isDone, latest]);

  return { ...lessonPhase, active };
}
