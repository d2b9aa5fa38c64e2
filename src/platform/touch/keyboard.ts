import { Keyboard, Platform } from "react-native";

/** Android leaves out the bar of the system that the keyboard covers as well. */
export const KEYBOARD_COVERS_BAR_BESIDES = Platform.OS === "android";

/** With `automaticallyAdjustKeyboardInsets`, which only iOS knows, a scroll view makes its own room for the keyboard. */
export const SCROLL_VIEWS_MAKE_ROOM = Platform.OS === "ios";

/** Calls back with the height of the on-screen keyboard whenever it is shown or resized, and with 0 when it goes. */
export function onKeyboardChange(listener: (height: number) => void): () => void {
  // Only iOS tells beforehand, which lets a view move along with the keyboard.
  const moment = Platform.OS === "ios" ? "Will" : "Did";
  const shown = Keyboard.addListener(`keyboard${moment}Show`, ({ endCoordinates }) =>
    listener(endCoordinates.height),
  );
  const hidden = Keyboard.addListener(`keyboard${moment}Hide`, () => listener(0));
  return () => {
    shown.remove();
    hidden.remove();
  };
}

/** The on-screen keyboard as it stands now, nothing while it is hidden. */
export function keyboardMetrics(): { height: number } | undefined {
  const metrics = Keyboard.metrics();
  return metrics && metrics.height > 0 ? { height: metrics.height } : undefined;
}

export const dismissKeyboard = (): void => Keyboard.dismiss();
