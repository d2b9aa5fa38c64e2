/*
 * Finds ids that are new against the last known list, gathers them while the learner can't see
 * them, and reveals them together for `holdMs`. Three effects pass the work on: comparing fills
 * `pending`, visibility moves it to `revealed`, and a timer empties that again.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { getTaskRevealBaselineEpoch } from "./revealBaseline";

const NOTHING: ReadonlySet<string> = new Set();

/**
 * The ones among `completed` to celebrate now: what was completed since the first list, from the moment on when the
 * learner can see it. Without a list nothing is known yet.
 */
export function useJustCompleted(
  completed: readonly string[] | undefined,
  isVisible: boolean,
  holdMs = 1500,
): ReadonlySet<string> {
  const [revealed, setRevealed] = useState(NOTHING);
  const [findings, setFindings] = useState(0);
  const known = useRef<ReadonlySet<string>>(undefined);
  const epoch = useRef(getTaskRevealBaselineEpoch());
  const pending = useRef(new Set<string>());

  const compare = useEffectEvent(() => {
    if (!completed) return;
    // A changed epoch makes the old list worthless: the current one becomes the baseline and
    // whatever was waiting is dropped.
    const before = epoch.current === getTaskRevealBaselineEpoch() ? known.current : undefined;
    known.current = new Set(completed);
    epoch.current = getTaskRevealBaselineEpoch();
    if (!before) {
      pending.current.clear();
      return;
    }
    const found = completed.filter((id) => !before.has(id));
    for (const id of found) pending.current.add(id);
    // Filling a ref renders nothing, so this count is what wakes the revealing effect when the
    // view is already visible.
    if (found.length > 0) setFindings((count) => count + 1);
  });
  // Sorted and joined, so a new array or another order of the same ids doesn't set off a
  // comparison.
  const list = completed && [...completed].sort().join("|");
  useEffect(() => compare(), [list]);

  useEffect(() => {
    if (!isVisible || pending.current.size === 0) return;
    // The set itself is handed over, so `pending` needs a fresh one; later finds would otherwise
    // change what is being shown.
    setRevealed(pending.current);
    pending.current = new Set();
  }, [isVisible, findings]);

  useEffect(() => {
    if (revealed.size === 0) return;
    const timer = setTimeout(() => setRevealed(NOTHING), holdMs);
    return () => clearTimeout(timer);
  }, [revealed, holdMs]);

  return revealed;
}
