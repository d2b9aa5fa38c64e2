import { createContext, useContext, useMemo } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useWindowSize } from "@/platform/windowSize";
import { SCREEN_PADDING_H } from "./tokens";

type DeviceClass = "phone" | "tablet" | "largeTablet";

/** The least width of each class. */
export const LAYOUT_BREAKPOINTS = { phone: 0, tablet: 744, largeTablet: 1024 } as const;

/** The widest a column of content grows on tablets. */
export const LAYOUT_MAX_WIDTHS = {
  reading: 900,
  voiceChat: 1040,
  projector: 720,
  generic: 720,
  sheetPopup: 540,
  sheetNarrow: 480,
  sheetConfirm: 420,
} as const;

export interface DeviceClassInfo {
  deviceClass: DeviceClass;
  /** The width that was classified, which beside a side bar is less than the window's. */
  width: number;
  height: number;
  isPhone: boolean;
  isTablet: boolean;
  isLargeTablet: boolean;
  isTabletUp: boolean;
  isLandscape: boolean;
  /** A phone on its side: what stands below each other elsewhere stands beside each other here. */
  isLow: boolean;
}

/** What a side bar takes from the width of the screens beside it. */
export const LayoutReservedWidthContext = createContext(0);

export function resolveDeviceClass(width: number): DeviceClass {
  if (width >= LAYOUT_BREAKPOINTS.largeTablet) return "largeTablet";
  return width >= LAYOUT_BREAKPOINTS.tablet ? "tablet" : "phone";
}

export const isLowWindow = (width: number, height: number): boolean => width > height && height < 480;

export function resolveInfo(width: number, windowWidth: number, windowHeight: number): DeviceClassInfo {
  const deviceClass = resolveDeviceClass(width);
  return {
    deviceClass,
    width,
    height: windowHeight,
    isPhone: deviceClass === "phone",
    isTablet: deviceClass === "tablet",
    isLargeTablet: deviceClass === "largeTablet",
    isTabletUp: deviceClass !== "phone",
    isLandscape: windowWidth > windowHeight,
    isLow: isLowWindow(windowWidth, windowHeight),
  };
}

/** For the space the calling view lives in. */
export function useDeviceClass(): DeviceClassInfo {
  const { width, height } = useWindowSize();
  const reservedWidth = useContext(LayoutReservedWidthContext);
  return useMemo(
    () => resolveInfo(Math.max(0, width - reservedWidth), width, height),
    [width, height, reservedWidth],
  );
}

/** What a list that scrolls from edge to edge leaves free at each side, to keep its content in a centred column. */
export function useSideMargin(maxWidth: number = LAYOUT_MAX_WIDTHS.generic): number {
  const { width } = useDeviceClass();
  return Math.max(SCREEN_PADDING_H, (width - maxWidth) / 2);
}

/** For views that cover the whole window. */
export function useWindowDeviceClass(): DeviceClassInfo {
  const { width, height } = useWindowSize();
  return useMemo(() => resolveInfo(width, width, height), [width, height]);
}

/** The bottom inset that screens keep clear themselves once the tab bar has moved to the side. */
export function useBottomBarGuard(): number {
  const reservedWidth = useContext(LayoutReservedWidthContext);
  const { bottom } = useSafeAreaInsets();
  return reservedWidth > 0 ? bottom : 0;
}
