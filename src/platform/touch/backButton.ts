import { useEffect, useEffectEvent } from "react";
import { BackHandler } from "react-native";

/** On phones the back key is the system's: the navigation hears of it by itself. */
export function followScreens(_depth: number, _goBack: () => void): void {}

/** Closes a dialog, or a part of a screen, when the back key is pressed. */
export function useBackButton(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => {
      closeNow();
      return true;
    });
    return () => subscription.remove();
  }, [isOpen]);
}
