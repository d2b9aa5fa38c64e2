import type { UiClickTarget } from "./events";

/** The one property that touch capture reads from the elements it meets. */
export const TOUCH_LABEL_PROP = "ph-label";

/** Names a control for touch capture: as an element, and as the event's `target`. */
export const touchLabel = (target: UiClickTarget | undefined) =>
  target ? { [TOUCH_LABEL_PROP]: target, "data-ph-capture-attribute-target": target } : undefined;
