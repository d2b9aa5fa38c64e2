import type { GestureResponderEvent, ViewProps } from "react-native";
import type { Held } from "@/platform/types";

/** In browsers the press of a screen reader is a click like any other. */
export const activationProps = (_onActivate: () => void): ViewProps => ({});

/** A key that was let go so recently still sends its click. */
const CLICK_FOLLOWS_MS = 50;

const key = { isDown: false, upAt: Number.NEGATIVE_INFINITY };

/** Screen readers make a mouse up, with which nobody has clicked yet. */
let isMadeUp = false;
window.addEventListener(
  "mousedown",
  ({ detail }) => {
    isMadeUp = detail === 0;
  },
  true,
);

/** A key that is let go anywhere tells so by the browser's own event. */
const causeOf = (event: GestureResponderEvent) => (event.nativeEvent ?? event) as unknown as UIEvent;

/**
 * For buttons that are held: spread over them. A finger, a mouse and a key can hold them; a screen reader only presses,
 * once to begin and once to let go.
 */
export const heldProps = ({ onPressIn, onPressOut, onActivate }: Held) => ({
  // Browsers answer a finger that rests on any other button with their menu, which ends the press.
  onLongPress() {},
  onPressIn(event: GestureResponderEvent) {
    const { type } = causeOf(event);
    if (type === "keydown") key.isDown = true;
    if (type !== "mousedown" || !isMadeUp) onPressIn();
  },
  onPressOut(event: GestureResponderEvent) {
    const { type } = causeOf(event);
    if (type === "keyup") Object.assign(key, { isDown: false, upAt: performance.now() });
    if (type !== "mouseup" || !isMadeUp) onPressOut();
  },
  onPress(event: GestureResponderEvent) {
    const isOfKey = key.isDown || performance.now() - key.upAt < CLICK_FOLLOWS_MS;
    if (causeOf(event).detail === 0 && !isOfKey) onActivate();
  },
});
