import { useEffect, useState } from "react";
import { isReduceMotionOn, onReduceMotionChange } from "@/platform/reduceMotion";

let isKnownOn = false;
const follow = (isOn: boolean) => {
  isKnownOn = isOn;
};
isReduceMotionOn().then(follow, () => {});
onReduceMotionChange(follow);

/** Whether the system asks for less motion, at this moment; false until the platform has answered. */
export const reducesMotion = (): boolean => isKnownOn;

/** The same for screens, which change with it. */
export function useReduceMotion(): boolean {
  const [reduceMotion, setReduceMotion] = useState(reducesMotion);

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
