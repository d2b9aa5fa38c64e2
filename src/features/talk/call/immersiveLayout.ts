/*
 * Chooses the sizes of a call's parts by the width of the window. Three fixed tables hold the
 * sizes, and pickDevice compares a width with two thresholds and hands back one of them. The hook
 * runs the same choice on the current window. The layer numbers stand apart from this and don't
 * depend on the width.
 */
import { useMemo } from "react";
import { useWindowSize } from "@/platform/windowSize";
import { LAYOUT_BREAKPOINTS } from "@/theme/deviceClass";

export const IMMERSIVE_BREAKPOINTS = LAYOUT_BREAKPOINTS;

/** What stands in front of what during a call. */
export const VOICE_IMMERSIVE_LAYERS = {
  /** the stage: the tutor and the captions */
  overlay: 100,
  projector: 110,
  /** the controls, and whatever a board must not hide */
  dock: 115,
  navigation: 120,
} as const;

/**
 * The cast keeps device to three names; without it the type would widen to any string. The numbers
 * do widen, so the other tables can hold their own.
 */
const phone = {
  device: "phone" as "phone" | "tablet" | "largeTablet",
  isTablet: false,
  fontScale: 1,
  hangupSize: 64,
  cooldownTitleSize: 22,
  subtitlePaddingX: 28,
  subtitleUserFontSize: 16,
  subtitleAiFontSize: 20,
  headerPaddingX: 16,
  navBackBtnSize: 40,
  navBackIconSize: 26,
  dockBallSize: 72,
  dockHangupSize: 48,
  dockHangupIconSize: 20,
  dockModeIconSize: 13,
  dockModePaddingH: 10,
  dockModePaddingV: 7,
  dockModeTextSize: 11,
  dockDotSize: 6,
  projectorDeviceW: 40,
};

/**
 * Taken from the phone table: a size added there has to be added to both tablet tables before they
 * compile.
 */
export type ImmersiveLayout = typeof phone;

const tablet: ImmersiveLayout = {
  device: "tablet",
  isTablet: true,
  fontScale: 1.08,
  hangupSize: 76,
  cooldownTitleSize: 26,
  subtitlePaddingX: 40,
  subtitleUserFontSize: 17,
  subtitleAiFontSize: 21,
  headerPaddingX: 20,
  navBackBtnSize: 44,
  navBackIconSize: 30,
  dockBallSize: 84,
  dockHangupSize: 56,
  dockHangupIconSize: 24,
  dockModeIconSize: 18,
  dockModePaddingH: 14,
  dockModePaddingV: 10,
  dockModeTextSize: 13,
  dockDotSize: 8,
  projectorDeviceW: 46,
};

const largeTablet: ImmersiveLayout = {
  device: "largeTablet",
  isTablet: true,
  fontScale: 1.12,
  hangupSize: 84,
  cooldownTitleSize: 28,
  subtitlePaddingX: 56,
  subtitleUserFontSize: 18,
  subtitleAiFontSize: 22,
  headerPaddingX: 24,
  navBackBtnSize: 48,
  navBackIconSize: 32,
  dockBallSize: 92,
  dockHangupSize: 60,
  dockHangupIconSize: 26,
  dockModeIconSize: 20,
  dockModePaddingH: 16,
  dockModePaddingV: 12,
  dockModeTextSize: 14,
  dockDotSize: 10,
  projectorDeviceW: 52,
};

/** A call covers the whole window, side bar and all. */
export function pickDevice(width: number): ImmersiveLayout {
  // A width equal to a threshold already gets the larger table.
  if (width >= IMMERSIVE_BREAKPOINTS.largeTablet) return largeTablet;
  return width >= IMMERSIVE_BREAKPOINTS.tablet ? tablet : phone;
}

/** The sizes of a call's parts in this window. */
export function useImmersiveLayout(): ImmersiveLayout {
  const { width } = useWindowSize();
  // The result is a shared constant, so a resize that stays within one class gives the same object
  // again.
  return useMemo(() => pickDevice(width), [width]);
}
