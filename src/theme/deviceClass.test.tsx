import { renderHook } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { useWindowSize } from "@/platform/windowSize";
import {
  LayoutReservedWidthContext,
  resolveDeviceClass,
  useBottomBarGuard,
  useDeviceClass,
  useWindowDeviceClass,
} from "./deviceClass";

jest.mock("@/platform/windowSize");

const SIDE_BAR = 224;

function read<Result>(hook: () => Result, width: number, height: number, reservedWidth: number): Result {
  jest.mocked(useWindowSize).mockReturnValue({ width, height, fontScale: 1 });
  const metrics = {
    frame: { x: 0, y: 0, width, height },
    insets: { top: 24, bottom: 20, left: 0, right: 0 },
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <SafeAreaProvider initialMetrics={metrics}>
      <LayoutReservedWidthContext.Provider value={reservedWidth}>
        {children}
      </LayoutReservedWidthContext.Provider>
    </SafeAreaProvider>
  );
  return renderHook(hook, { wrapper }).result.current;
}

test("classes begin at their breakpoints", () => {
  expect([743, 744, 1023, 1024].map(resolveDeviceClass)).toEqual([
    "phone",
    "tablet",
    "tablet",
    "largeTablet",
  ]);
});

test.each([
  [1366, 1024, SIDE_BAR, { width: 1142, deviceClass: "largeTablet", isLandscape: true }],
  [900, 700, SIDE_BAR, { width: 676, deviceClass: "phone", isPhone: true, isLandscape: true }],
  [834, 1194, 0, { width: 834, deviceClass: "tablet", isTabletUp: true, isLandscape: false }],
  [800, 800, 0, { isLandscape: false }],
  [200, 100, SIDE_BAR, { width: 0, deviceClass: "phone" }],
])("a window of %i × %i with %i taken at its side counts as %j", (width, height, reserved, info) => {
  expect(read(useDeviceClass, width, height, reserved)).toMatchObject(info);
  expect(read(useWindowDeviceClass, width, height, reserved)).toMatchObject({ width, height });
});

test("screens keep the bottom inset clear themselves only beside a side bar", () => {
  expect(read(useBottomBarGuard, 1366, 1024, SIDE_BAR)).toBe(20);
  expect(read(useBottomBarGuard, 834, 1194, 0)).toBe(0);
});
