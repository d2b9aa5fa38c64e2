import { useEffect, useState } from "react";
import { isReduceMotionOn, onReduceMotionChange } from "@/platform/reduceMotion";

/** Whether the system asks for less motion; false until the platform has answered. */
export function useReduceMotion(): boolean {
  const [reduceMotion, setReduceMotion] = useState(false);

  useEffect(() => {
    let isShown = true;
    isReduceMotionOn().then(
      (isOn) => {
        if (isShown) setReduceMotion(isOn);
      },
      () => {},
    );
    const unsubscribe = onReduceMotionChange(setReduceMotion);
    return () => {
      isShown = false;
      unsubscribe();
    };
  }, []);

  return reduceMotion;
}
