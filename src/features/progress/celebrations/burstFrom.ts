import type { RefObject } from "react";
import type { View } from "react-native";
import { measureInWindow } from "@/platform/measure";
import type { CelebrationBurst } from "./createCelebrationService";
import { emitCelebration } from "./service";

/** A burst out of the middle of something on the screen; from what is not there, none comes. */
export function burstFrom(view: RefObject<View | null>, burst: CelebrationBurst): void {
  measureInWindow(view.current, (left, top, width, height) => {
    if (width > 0) emitCelebration({ ...burst, origin: { x: left + width / 2, y: top + height / 2 } });
  });
}
