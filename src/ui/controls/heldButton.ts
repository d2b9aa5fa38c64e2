/**
 * For buttons that are held: spread over them. Browsers answer a finger that rests on any other one with their menu,
 * which ends the press.
 */
export const heldButton = { onLongPress: () => {} };
