import { useEffect, useRef, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";

/** How often this device has seen the intro. */
export const DOCK_MODE_INTRO_KEY = "selvano.voice.dockModeIntroCount.v1";
export const DOCK_MODE_INTRO_TIMES = 3;
/** It stays above the dock, flies into the mode's button, and that pops. */
export const DOCK_INTRO_HOLD_MS = 3200;
export const DOCK_INTRO_FLY_MS = 600;
export const DOCK_INTRO_POP_MS = 600;

/** What is no count has been seen often enough. */
export function parseDockIntroCount(raw: string | null | undefined): number {
  const count = Number(raw ?? "");
  return Number.isInteger(count) && count >= 0 ? count : DOCK_MODE_INTRO_TIMES;
}

export const shouldPlayDockIntro = (count: number): boolean =>
  Number.isInteger(count) && count >= 0 && count < DOCK_MODE_INTRO_TIMES;

const keepCount = (count: number) =>
  keyValueStore.setItem(DOCK_MODE_INTRO_KEY, String(count)).catch(() => {});

/**
 * Whether the intro shows, which counts as seen from its beginning, and the way to put it away. Something else that
 * stands in its place drives it off, as if it had not been there.
 */
export function useDockModeIntroGate(isPlaceTaken = false): [boolean, () => void] {
  const [isShown, setIsShown] = useState(false);
  const isOver = useRef(false);
  /** from before it began to play */
  const countBefore = useRef<number>(undefined);

  useEffect(() => {
    if (isOver.current) return;
    if (isPlaceTaken) {
      if (countBefore.current !== undefined) void keepCount(countBefore.current);
      setIsShown(false);
      return;
    }
    let isOpen = true;
    async function ask() {
      const raw = await keyValueStore.getItem(DOCK_MODE_INTRO_KEY);
      const count = parseDockIntroCount(raw);
      if (!isOpen || !shouldPlayDockIntro(count)) return;
      countBefore.current = count;
      void keepCount(count + 1);
      setIsShown(true);
    }
    ask().catch(() => {});
    return () => {
      isOpen = false;
    };
  }, [isPlaceTaken]);

  const dismiss = () => {
    isOver.current = true;
    setIsShown(false);
  };
  return [isShown && !isPlaceTaken, dismiss];
}
