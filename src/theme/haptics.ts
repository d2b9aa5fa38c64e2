import { type HapticPrimitive, playHaptic } from "@/platform/touch/haptics";
import { reducesMotion } from "./reduceMotion";

export type HapticTone =
  "selection" | "threshold" | "control" | "destructive" | "success" | "failure" | "warning";

const PRIMITIVES = new Map<string, HapticPrimitive>([
  ["selection", { kind: "selection" }],
  ["threshold", { kind: "impact", style: "light" }],
  ["control", { kind: "impact", style: "medium" }],
  ["destructive", { kind: "impact", style: "heavy" }],
  ["success", { kind: "notification", type: "success" }],
  ["failure", { kind: "notification", type: "error" }],
  ["warning", { kind: "notification", type: "warning" }],
]);

export function primitiveForTone(tone: string): HapticPrimitive | undefined {
  return PRIMITIVES.get(tone);
}

export function shouldEmit(state: { reduceMotion: boolean }): boolean {
  return !state.reduceMotion;
}

/** Returns at once and never fails; silent while the system asks for less motion. */
export function haptic(tone: HapticTone): void {
  const primitive = shouldEmit({ reduceMotion: reducesMotion() }) ? primitiveForTone(tone) : undefined;
  if (primitive) playHaptic(primitive).catch(() => {});
}
