import { type RefObject, useEffect, useEffectEvent, useRef, useState } from "react";
import type { View } from "react-native";
import { burstFrom } from "@/features/progress/celebrations/burstFrom";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { getTaskRevealBaselineEpoch } from "@/features/progress/celebrations/revealBaseline";
import {
  isStreakMilestone,
  type MilestoneSpec,
  streakMilestoneSpec,
  tierForWeight,
} from "@/features/progress/celebrations/rules";
import {
  celebrationHaptic,
  claimCelebrationWeight,
  emitCelebration,
} from "@/features/progress/celebrations/service";
import { getCelebrationSettings } from "@/features/progress/celebrations/settings";

const BURST_DELAY = 500;
const LIT_TIME = 2000;

/** What lights up: today's dot, or with a milestone the whole week. */
type Lit = "today" | "week";

/** Celebrates today's check-in once the learner can see the row of dots. Until `checkedToday` is known, nothing is. */
export function useTodayLit(
  checkedToday: boolean | undefined,
  streakDays: number,
  dots: RefObject<View | null>,
): Lit | undefined {
  const isVisible = useCelebrationStore(({ homeFocused }) => homeFocused);
  const [pending, setPending] = useState<{ milestone: MilestoneSpec | null }>();
  const [lit, setLit] = useState<Lit>();
  const before = useRef<boolean>(undefined);
  const epoch = useRef(getTaskRevealBaselineEpoch());
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  const stop = () => timers.current.splice(0).forEach(clearTimeout);

  const compare = useEffectEvent(() => {
    const wasOpen = before.current === false;
    before.current = checkedToday;
    if (epoch.current !== getTaskRevealBaselineEpoch()) epoch.current = getTaskRevealBaselineEpoch();
    else if (wasOpen && checkedToday) {
      setPending({ milestone: isStreakMilestone(streakDays, true) ? streakMilestoneSpec(streakDays) : null });
    }
  });
  useEffect(() => compare(), [checkedToday, streakDays]);

  useEffect(() => {
    if (pending && isVisible) releaseLit(pending.milestone);
  }, [pending, isVisible]);
  useEffect(() => stop, []);

  function releaseLit(milestone: MilestoneSpec | null) {
    setPending(undefined);
    setLit(milestone ? "week" : "today");
    stop();
    timers.current.push(setTimeout(() => setLit(undefined), LIT_TIME));
    if (milestone) celebrate(milestone);
  }

  function celebrate({ weight, palette }: MilestoneSpec) {
    const settings = getCelebrationSettings();
    if (settings.mode !== "fx") return;
    const tier = tierForWeight(claimCelebrationWeight(weight, { settings }));
    if (!tier) return;
    const burst = () => {
      celebrationHaptic(tier);
      if (tier === "T3") emitCelebration({ tier, region: "full", palette });
      else burstFrom(dots, { tier, palette });
    };
    timers.current.push(setTimeout(burst, BURST_DELAY));
  }

  return lit;
}
