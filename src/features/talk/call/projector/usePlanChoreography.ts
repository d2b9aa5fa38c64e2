import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { Animated } from "react-native";
import { useNewChanges } from "@/features/talk/call/plan/useNewChanges";
import type { LivePlan, PlanChangeEvent } from "@/features/tutors/planTypes";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface Choreography {
  events: readonly PlanChangeEvent[];
  onConsumeThrough: (id: number) => void;
  plan: LivePlan | null;
  animate: boolean;
  /** What the learner saw when the changes came: the plan's page, another one, or no board. */
  seen: "plan" | "slide" | "nothing";
  /** Brings the plan's page to the front. */
  onShowPlan: () => void;
}

/** Until the plan's page stands there. */
const ARRIVAL_MS = { plan: 0, slide: 420, nothing: 470 };
const POP_MS = 1500;
const PULSE_AFTER_MS = 380;
const SWAP_AFTER_MS = { final: 1100, usual: 1600 };

export interface PoppingPoints {
  ids: readonly number[];
  token: number;
}

/** Plays what has happened in the plan on its page. The finished lesson stays until it has been celebrated. */
export function usePlanChoreography({
  events,
  onConsumeThrough,
  plan,
  animate,
  seen,
  onShowPlan,
}: Choreography) {
  const [heldLessonId, setHeldLessonId] = useState<number>();
  const [flash, setFlash] = useState(0);
  const [pulse, setPulse] = useState(0);
  const [stamp, setStamp] = useState(0);
  const [lensPulse, setLensPulse] = useState(0);
  const [pop, setPop] = useState<PoppingPoints>();
  const lessonFade = useAnimatedValue(1);
  const popCount = useRef(0);
  const popped = useRef(new Set<number>());
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());
  const swap = useRef<ReturnType<typeof setTimeout>>(undefined);
  const takeNew = useNewChanges();
  const raise = (count: number) => count + 1;

  function later(ms: number, step: () => void) {
    const timer = setTimeout(() => {
      timers.current.delete(timer);
      step();
    }, ms);
    timers.current.add(timer);
    return timer;
  }

  function popPoints(changes: readonly PlanChangeEvent[], delay: number) {
    const ids = changes.flatMap(({ change: { kind, pointId } }) => {
      const isNew = kind !== "enter" && typeof pointId === "number" && !popped.current.has(pointId);
      if (isNew) popped.current.add(pointId);
      return isNew ? [pointId] : [];
    });
    if (ids.length === 0) return;
    popCount.current += 1;
    const token = popCount.current;
    later(delay, () => setPop({ ids, token }));
    later(delay + POP_MS, () => setPop((known) => (known?.token === token ? undefined : known)));
  }

  function finishLesson({ lessonId, isFinal }: PlanChangeEvent["change"], delay: number) {
    const isLast = isFinal === true || plan?.status === "completed";
    clearTimeout(swap.current);
    // It may have begun to fade; that would let go of the new lesson.
    lessonFade.setValue(1);
    setHeldLessonId(lessonId);
    later(delay + PULSE_AFTER_MS, () => {
      setPulse(raise);
      setFlash(raise);
    });
    swap.current = later(delay + SWAP_AFTER_MS[isLast ? "final" : "usual"], () => {
      timing(lessonFade, { toValue: 0, duration: 160 }).start(({ finished }) => {
        if (!finished) return;
        setHeldLessonId(undefined);
        if (isLast) setStamp(raise);
        timing(lessonFade, { toValue: 1, duration: 260, easing: easeOut }).start();
      });
    });
  }

  const play = useEffectEvent(() => {
    const changes = takeNew(events);
    const last = changes.at(-1);
    if (!last) return;
    if (plan) {
      onShowPlan();
      if (animate) {
        popPoints(changes, ARRIVAL_MS[seen]);
        const hasProgress = changes.some(({ change }) => change.kind !== "enter");
        if (hasProgress) later(ARRIVAL_MS[seen], () => setLensPulse(raise));
        const done = changes.findLast(({ change }) => change.kind === "lesson_done");
        if (done) finishLesson(done.change, ARRIVAL_MS[seen]);
      } else if (changes.some(({ change }) => change.kind !== "enter")) setFlash(raise);
    }
    onConsumeThrough(last.id);
  });
  useEffect(() => play(), [events]);

  useEffect(
    () => () => {
      for (const timer of timers.current) clearTimeout(timer);
      lessonFade.stopAnimation();
    },
    [lessonFade],
  );

  return {
    heldLessonId,
    flash: useStepLater(flash),
    pulse,
    stamp: useStepLater(stamp),
    lensPulse,
    pop,
    lessonFade: lessonFade as Animated.Value,
  };
}

/** What plays when the count rises may be drawn only now, and takes the count that it finds for an old one. */
function useStepLater(count: number): number {
  const [told, setTold] = useState(count);
  useEffect(() => setTold(count), [count]);
  return told;
}
