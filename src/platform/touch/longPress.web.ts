import type { MouseEvent, PointerEvent } from "react";

const DELAY = 500;
/** How far a finger may move and still press. */
const TOLERANCE = 10;

/** One finger presses one text. */
let pending: { timer: ReturnType<typeof setTimeout>; x: number; y: number } | undefined;

function cancel() {
  clearTimeout(pending?.timer);
  pending = undefined;
}

/** As on phones, the finger that is lifted after a long press taps nothing, also not what has opened under it. */
export function endLongPressWithoutTap(): void {
  const swallow = (event: Event) => event.stopPropagation();
  const forget = () => window.removeEventListener("click", swallow, true);
  window.addEventListener("click", swallow, { capture: true, once: true });
  window.addEventListener("pointerdown", forget, { capture: true, once: true });
}

function cancelWhenMoved({ clientX, clientY }: PointerEvent) {
  if (pending && Math.hypot(clientX - pending.x, clientY - pending.y) > TOLERANCE) cancel();
}

/** Texts have no long press in browsers. The innermost one that listens hears it. */
export const longPressProps = (onLongPress?: () => void) =>
  onLongPress && {
    // A finger that rests would select the word.
    selectable: false,
    onPointerDown(event: PointerEvent) {
      event.stopPropagation();
      cancel();
      if (event.button !== 0) return;
      const press = () => {
        endLongPressWithoutTap();
        onLongPress();
      };
      pending = { timer: setTimeout(press, DELAY), x: event.clientX, y: event.clientY };
    },
    onPointerMove: cancelWhenMoved,
    onPointerUp: cancel,
    onPointerLeave: cancel,
    onPointerCancel: cancel,
    onContextMenu(event: MouseEvent) {
      if (pending) event.preventDefault();
    },
  };
