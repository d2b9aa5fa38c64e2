/** Browsers tell nothing of the keyboard, but it takes its height from the visible part of the page. */
function keyboardHeight(): number {
  const viewport = window.visualViewport;
  // A zoomed page shows less of itself too.
  if (!viewport || viewport.scale > 1.01) return 0;
  const covered = Math.round(document.documentElement.clientHeight - viewport.height);
  return covered > 80 ? covered : 0;
}

/** As on phones, the field that is typed into stays in sight. */
function showField(): void {
  const field = document.activeElement;
  if (field?.matches("input, textarea")) field.scrollIntoView({ block: "nearest", behavior: "smooth" });
}

export const KEYBOARD_COVERS_BAR_BESIDES = false;

export const SCROLL_VIEWS_MAKE_ROOM = false;

/** Calls back with the height of the on-screen keyboard whenever it is shown or resized, and with 0 when it goes. */
export function onKeyboardChange(listener: (height: number) => void): () => void {
  let last = keyboardHeight();
  const check = () => {
    const height = keyboardHeight();
    if (height === last) return;
    last = height;
    listener(height);
    // Once the page has made room.
    setTimeout(showField);
  };
  window.visualViewport?.addEventListener("resize", check);
  return () => window.visualViewport?.removeEventListener("resize", check);
}

/** The on-screen keyboard as it stands now, nothing while it is hidden. */
export function keyboardMetrics(): { height: number } | undefined {
  const height = keyboardHeight();
  return height > 0 ? { height } : undefined;
}

export function dismissKeyboard(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
