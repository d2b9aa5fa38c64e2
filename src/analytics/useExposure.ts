/*
 * Ties an exposure tracker to a control's life on the screen. The effect creates a tracker while
 * there is something to count and someone who may be counted. Focus, blur and the app's state then
 * drive it, and once it finds the control seen, it sends one kind of product event. The press
 * function reaches the same tracker through a ref.
 */
import { NavigationContext } from "@react-navigation/native";
import { type RefObject, useContext, useEffect, useRef } from "react";
import type { View } from "react-native";
import { useAuthStore } from "@/data/authStore";
import { currentAppState, onAppStateChange } from "@/platform/appState";
import { measureInWindow } from "@/platform/measure";
import { windowSize } from "@/platform/windowSize";
import { AnalyticsOverlayContext, isAnalyticsOverlayBlocked } from "./AnalyticsModal";
import { useAnalyticsConsentStore } from "./consent";
import type { UiClickTarget } from "./events";
import { createExposureTracker, type ExposureTracker } from "./exposure";
import { captureProductEvent } from "./session";

/**
 * Reports a control once it has really been seen, anew each time its screen comes to the front.
 * The returned function reports it at once and is for the control's press-in.
 */
export function useExposure(
  view: RefObject<View | null>,
  target: UiClickTarget | undefined,
  enabled: boolean,
): () => void {
  const token = useAuthStore((state) => state.token);
  const consented = useAnalyticsConsentStore((state) => state.consented);
  const screen = useContext(NavigationContext);
  const overlay = useContext(AnalyticsOverlayContext);
  const tracker = useRef<ExposureTracker>(null);

  useEffect(() => {
    // A session token or consent is enough. Both are dependencies, so signing in or consenting
    // later starts the tracker then.
    if (!target || !enabled || !(token || consented)) return;

    const exposure = createExposureTracker({
      // Any one reason hides the control. Outside a navigator there is no screen, and focus is not
      // asked about.
      isHidden: () =>
        isAnalyticsOverlayBlocked(overlay) ||
        currentAppState() !== "active" ||
        (screen !== undefined && !screen.isFocused()),
      measure: (onFrame) => {
        // False tells the tracker that there is no view to measure, so no frame will come.
        if (!view.current) return false;
        measureInWindow(view.current, (x, y, width, height) => onFrame({ x, y, width, height }));
        return true;
      },
      windowSize,
      onSeen: () => captureProductEvent({ name: "ui_element_viewed", properties: { target } }),
    });
    tracker.current = exposure;

    const stopListening = [
      screen?.addListener("focus", exposure.showAnew),
      screen?.addListener("blur", exposure.pause),
      onAppStateChange((state) => (state === "active" ? exposure.resume() : exposure.pause())),
    ];
    // A screen that is already focused sends no new focus event, so the tracker is started by
    // hand.
    if (!screen || screen.isFocused()) exposure.resume();

    return () => {
      // Cleared first, so a press after the end finds no tracker and does nothing.
      tracker.current = null;
      exposure.end();
      // Without a screen the first two entries are undefined.
      for (const stop of stopListening) stop?.();
    };
  }, [view, target, enabled, token, consented, screen, overlay]);

  return () => tracker.current?.press();
}
