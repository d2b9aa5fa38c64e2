/** Phones have the back key instead, which navigation and the modals answer. */
export function onEscapeKey(_listener: () => void): () => void {
  return () => {};
}
