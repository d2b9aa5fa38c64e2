import type { GestureResponderEvent, ViewProps } from "react-native";
import type { Held } from "@/platform/types";

/** In browsers the press of a screen reader is a click like any other. */
export const activationProps = (_onActivate: () => void): ViewProps => ({});

/** A key that was let go so recently still sends its click. */
const CLICK_FOLLOWS_MS = 50;

const key = { isDown: false, upAt: Number.NEGATIVE_INFINITY };

/** Screen readers make a mouse up that nobody has clicked with. */
const isMadeUp = ({ type, detail }: UIEvent) => type.startsWith("mouse") && detail === 0;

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
    const cause = causeOf(event);
    if (cause.type === "keydown") key.isDown = true;
    if (!isMadeUp(cause)) onPressIn();
  },
  onPressOut(event: GestureResponderEvent) {
    const cause = causeOf(event);
    if (cause.type === "keyup") Object.assign(key, { isDown: false, upAt: performance.now() });
    if (!isMadeUp(cause)) onPressOut();
  },
  onPress(event: GestureResponderEvent) {
    const isOfKey = key.isDown || performance.now() - key.upAt < CLICK_FOLLOWS_MS;
    if (causeOf(event).detail === 0 && !isOfKey) onActivate();
  },
});
