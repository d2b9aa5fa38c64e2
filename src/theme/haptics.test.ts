import { onReduceMotionChange } from "@/platform/reduceMotion";
import { playHaptic } from "@/platform/touch/haptics";
import { type HapticTone, haptic } from "./haptics";

jest.mock("@/platform/touch/haptics", () => ({
  playHaptic: jest.fn(() => Promise.reject(new Error("no motor"))),
}));
jest.mock("@/platform/reduceMotion", () => ({
  isReduceMotionOn: jest.fn(() => Promise.reject(new Error("unknown"))),
  onReduceMotionChange: jest.fn(),
}));

test("tones are silent exactly while the system asks for less motion", () => {
  const setReduceMotion = jest.mocked(onReduceMotionChange).mock.calls[0]?.[0];
  haptic("failure");
  setReduceMotion?.(true);
  haptic("selection");
  setReduceMotion?.(false);
  haptic("no such tone" as HapticTone);
  haptic("threshold");
  expect(jest.mocked(playHaptic).mock.calls).toEqual([
    [{ kind: "notification", type: "error" }],
    [{ kind: "impact", style: "light" }],
  ]);
});
