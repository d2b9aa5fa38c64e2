/**
 * For a form with buttons, as props of a view around both. In a browser a press on a button takes the focus from the
 * field, the keyboard goes, and the button moves away before it is hit. Phones leave the focus where it is.
 */
export const keepFocus = {
  onMouseDown(event: { target: unknown; preventDefault(): void }) {
    const isTyping = document.activeElement?.matches("input, textarea");
    if (isTyping && (event.target as HTMLElement).closest("button, [role=button]")) event.preventDefault();
  },
};
