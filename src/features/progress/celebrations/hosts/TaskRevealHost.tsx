/*
 * Compares each new record of today's plan with a snapshot of the previous one and stacks a card
 * for everything newly done. The snapshot starts from the first record of this run, so what was
 * done before the host mounted is announced too. Each batch also goes through celebrateReveals,
 * whose answer decides about the burst, and a card stays in the list until it says it is done.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { consumeTaskRevealBaselineReset } from "@/features/progress/celebrations/revealBaseline";
import { takeFirstToday } from "@/features/progress/firstToday";
import { useTodayQuery } from "@/features/progress/queries";
import type { GamificationToday } from "@/features/progress/todayApi";
import { spacing } from "@/theme/tokens";
import { celebrateReveals } from "./celebrateReveals";
import { RevealCard } from "./RevealCard";
import { buildSnapshot, diffReveals, type TaskReveal, type TodaySnapshot } from "./taskReveals";

interface Card {
  id: number;
  reveal: TaskReveal;
  burst: boolean;
}

/** Announces what was done of today's plan, on whatever screen the learner is. */
export function TaskRevealHost() {
  const { top } = useSafeAreaInsets();
  const { data: today } = useTodayQuery();
  const spaceId = useLearningSpaceId();
  const [cards, setCards] = useState<Card[]>([]);
  // Taken in the state initializer, so later renders do not ask again for a record that is handed
  // out once.
  const [first] = useState(() => takeFirstToday(spaceId));
  const before = useRef<TodaySnapshot | undefined>(first && buildSnapshot(first));
  const lastSpaceId = useRef(spaceId);
  const lastId = useRef(0);

  const compare = useEffectEvent((now: GamificationToday) => {
    // Asked on every record, because asking uses the reset up. The record that meets it becomes
    // the new baseline and announces nothing.
    const isBaseline = consumeTaskRevealBaselineReset();
    const reveals = isBaseline ? [] : diffReveals(before.current, now);
    // Replaced before the early return, so the same change is not found again in the next record.
    before.current = buildSnapshot(now);
    if (reveals.length === 0) return;
    const weight = celebrateReveals(reveals, now);
    const added = reveals.map((reveal) => {
      lastId.current += 1;
      // A perfect day that was only granted "micro" has its card without the burst.
      return { id: lastId.current, reveal, burst: reveal.kind === "perfect" && weight === "mid" };
    });
    setCards((shown) => [...shown, ...added]);
  });
  // Another space has another plan: nothing of its first record is new. One that only becomes known is not another.
  useEffect(() => {
    if (lastSpaceId.current && lastSpaceId.current !== spaceId) before.current = undefined;
    lastSpaceId.current = spaceId;
  }, [spaceId]);
  // Must stay below the effect for the space: effects run in order, so when space and record
  // change together the old snapshot is gone before the comparison.
  useEffect(() => {
    if (today) compare(today);
  }, [today]);

  if (cards.length === 0) return null;
  return (
    <View style={[styles.stack, { top: top + 4 }]}>
      {cards.map(({ id, reveal, burst }) => (
        <RevealCard
          key={id}
          reveal={reveal}
          burst={burst}
          onDone={() => setCards((shown) => shown.filter((card) => card.id !== id))}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  stack: {
    position: "absolute",
    left: spacing.md,
    right: spacing.md,
    gap: spacing.sm,
    pointerEvents: "none",
  },
});
