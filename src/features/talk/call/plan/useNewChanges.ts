import { useState } from "react";
import type { PlanChangeEvent } from "@/features/tutors/planTypes";

/**
 * Gives a reader of the plan's changes each of them once. It knows them by themselves: their numbers begin anew when
 * the store is cleared.
 */
export function useNewChanges(): (events: readonly PlanChangeEvent[]) => PlanChangeEvent[] {
  const [takeNew] = useState(() => {
    const taken = new WeakSet<PlanChangeEvent>();
    return (events: readonly PlanChangeEvent[]) => {
      const fresh = events.filter((event) => !taken.has(event));
      for (const event of fresh) taken.add(event);
      return fresh;
    };
  });
  return takeNew;
}
