/*
 * Takes overlays from the celebration store one at a time and shows the active one while Home is
 * focused. A timer activates the next when none is active; closing an overlay empties that place
 * and so starts the next wait. Overlays for a past day are thrown out both on activation and when
 * Home is shown again. Coming to Home also starts the check for a weekly card, which joins the
 * same queue.
 */
import { type ReactElement, useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import {
  type CelebrationOverlay,
  useCelebrationStore,
} from "@/features/progress/celebrations/celebrationStore";
import { PerfectDaySheet } from "@/features/progress/celebrations/perfectDay/PerfectDaySheet";
import { useCelebrationSettings } from "@/features/progress/celebrations/settings";
import { StreakMilestoneOverlay } from "@/features/progress/celebrations/streak/StreakMilestoneOverlay";
import { WeeklyCelebrationCard } from "@/features/progress/celebrations/weekly/WeeklyCelebrationCard";
import { weeklyCardEnabled } from "@/features/progress/celebrations/weeklyCard";
import { useBackButton } from "@/platform/touch/backButton";
import { localDayKey } from "@/services/localDay";
import { checkWeeklyCard } from "./checkWeeklyCard";

/**
 * The shortest wait before an overlay, also between two of them.
 */
const GAP_MS = 400;

/** A perfect day is today's, or none. */
const isStale = (overlay: CelebrationOverlay | null) =>
  overlay?.kind === "perfectDay" && overlay.payload.dayKey !== localDayKey();

/**
 * Reads the store when the timer fires, not the values of an earlier render. Stale ones are
 * dismissed until a current one is active or the queue is empty; null is not stale, so the loop
 * ends there.
 */
function activateNext() {
  const store = useCelebrationStore.getState;
  if (!store().homeFocused || store().activeOverlay) return;
  store().activateNextOverlay();
  while (isStale(store().activeOverlay)) {
    store().dismissOverlay();
    store().activateNextOverlay();
  }
}

/** Shows what waits to be celebrated, one after the other, while the learner is on Home. */
export function CelebrationOverlayHost() {
  const { homeFocused, activeOverlay, overlayQueue, overlaySeq, dismissOverlay } = useCelebrationStore();
  const readyAt = overlayQueue[0]?.readyAt ?? 0;
  useEffect(() => {
    if (!homeFocused || activeOverlay || overlayQueue.length === 0) return;
    // An overlay ready in 1600 ms waits 1600; one ready in 100 ms, long ready or without a time
    // waits 400. Any change of the dependencies starts the wait again.
    const timer = setTimeout(activateNext, Math.max(GAP_MS, readyAt - Date.now()));
    return () => clearTimeout(timer);
  }, [homeFocused, activeOverlay, overlayQueue.length, readyAt, overlaySeq]);
  useWeeklyCheck(homeFocused);

  // One that was left open on Home may come back on another day.
  const isOutdated = homeFocused && isStale(activeOverlay);
  // The store is changed after the render, not during it; until then isOutdated already keeps the
  // old sheet from being drawn.
  useEffect(() => {
    if (isOutdated) dismissOverlay();
  }, [isOutdated, dismissOverlay]);

  // Leaving Home only hides the overlay. It stays active in the store, blocks the next one, and is
  // back when Home is.
  const shown = homeFocused && !isOutdated ? activeOverlay : null;
  useBackButton(shown !== null, dismissOverlay);
  if (!shown) return null;
  return (
    <View style={styles.layer}>
      <Overlay key={shown.id} overlay={shown} onClose={dismissOverlay} />
    </View>
  );
}

/**
 * There is no default case: with strict null checks, a new kind without its own case fails to
 * compile, because the function must return an element.
 */
function Overlay({ overlay, onClose }: { overlay: CelebrationOverlay; onClose: () => void }): ReactElement {
  switch (overlay.kind) {
    case "perfectDay":
      return <PerfectDaySheet payload={overlay.payload} onClose={onClose} />;
    case "milestone":
      return <StreakMilestoneOverlay days={overlay.payload.days} onClose={onClose} />;
    case "weekly":
      return <WeeklyCelebrationCard card={overlay.payload.card} onClose={onClose} />;
  }
}

function useWeeklyCheck(homeFocused: boolean) {
  const { mode } = useCelebrationSettings();
  // Keeps a quick return to Home from starting a second check beside the first. The flag is sure
  // to be lowered, because checkWeeklyCard swallows its errors.
  const isChecking = useRef(false);
  useEffect(() => {
    if (!homeFocused || isChecking.current || !weeklyCardEnabled(mode)) return;
    isChecking.current = true;
    void checkWeeklyCard().then(() => {
      isChecking.current = false;
    });
  }, [homeFocused, mode]);
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: "box-none" },
});
