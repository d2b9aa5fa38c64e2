/** Calls back when Escape is pressed, unless a modal is open: that one answers by itself. */
export function onEscapeKey(listener: () => void): () => void {
  const check = ({ key }: KeyboardEvent) => {
    if (key === "Escape" && !document.querySelector('[aria-modal="true"]')) listener();
  };
  // Before the modal hears of it, and so before it is gone from the page.
  window.addEventListener("keyup", check, true);
  return () => window.removeEventListener("keyup", check, true);
}
