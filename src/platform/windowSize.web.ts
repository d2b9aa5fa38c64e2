import { useSyncExternalStore } from "react";
import type { WindowSize } from "./types";

const measure = (): WindowSize => ({
  width: document.documentElement.clientWidth,
  height: document.documentElement.clientHeight,
  fontScale: 1,
});

let size = measure();

const isTyping = () =>
  matchMedia("(pointer: coarse)").matches && document.activeElement?.matches("input, textarea");

/**
 * The on-screen keyboard covers a part of the page. Browsers inside of other apps make the whole page lower for it,
 * which does not count either.
 */
function isSameWindow({ width, height }: WindowSize) {
  return width === size.width && (height === size.height || (height < size.height && isTyping()));
}

window.addEventListener("resize", () => {
  const next = measure();
  if (!isSameWindow(next)) size = next;
});

/** Everything that depends on the window's size asks here: on no device does the on-screen keyboard change it. */
export const useWindowSize = (): WindowSize => useSyncExternalStore(follow, windowSize);

export const windowSize = (): WindowSize => size;

function follow(listener: () => void) {
  window.addEventListener("resize", listener);
  return () => window.removeEventListener("resize", listener);
}
