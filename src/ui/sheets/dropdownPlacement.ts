import { spacing } from "@/theme/tokens";

/** In window coordinates. */
export interface Rectangle {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Placement {
  left: number;
  width: number;
  maxHeight: number;
  /** Distance from the window's top, for a panel that opens downward. */
  top?: number;
  /** Distance from the window's bottom, for one that opens upward. */
  bottom?: number;
}

const MARGIN = spacing.md;
const GAP = 4;
const MIN_WIDTH = 220;
const MAX_HEIGHT = 320;
/** With less room than this below, the panel opens upward if there is more room above. */
const COMFORTABLE_HEIGHT = 160;

/** Where the panel of a dropdown stands beside its trigger. */
export function placeDropdown(trigger: Rectangle, window: { width: number; height: number }): Placement {
  const width = Math.min(Math.max(trigger.width, MIN_WIDTH), window.width - 2 * MARGIN);
  const left = Math.min(Math.max(trigger.x, MARGIN), Math.max(MARGIN, window.width - MARGIN - width));
  const below = window.height - trigger.y - trigger.height - MARGIN - GAP;
  const above = trigger.y - MARGIN - GAP;
  const opensUpward = below < COMFORTABLE_HEIGHT && above > below;
  const maxHeight = Math.max(0, Math.min(MAX_HEIGHT, opensUpward ? above : below));
  return opensUpward
    ? { left, width, maxHeight, bottom: window.height - trigger.y + GAP }
    : { left, width, maxHeight, top: trigger.y + trigger.height + GAP };
}
