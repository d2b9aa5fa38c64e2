import type { MouseEvent } from "react";

/** For keys that type into a field: a mouse that presses them would take the focus from it. */
export const keepsFocusElsewhere = { onMouseDown: (event: MouseEvent) => event.preventDefault() };
