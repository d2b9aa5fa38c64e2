/** Lets a piece of running text hear a long press: spread over its `Text`. */
export const longPressProps = (onLongPress?: () => void) => ({ onLongPress });

/** Browsers need to be told. */
export function endLongPressWithoutTap(): void {}
