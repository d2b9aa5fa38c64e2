import type { Animated } from "react-native";
import { SHEET_LIP_HEIGHT, spacing } from "@/theme/tokens";

const SHELF_HEIGHT = 74;
/** The part of the way that belongs to the shelf: its height and the gap above. */
export const SHELF_TRAVEL = SHELF_HEIGHT + spacing.lg;

export const TITLE_HEIGHT = 41;
/** With its margin. */
export const SUBTITLE_HEIGHT = 22;

/** As far as one scrolls until the hero is collapsed, and where its titles change places. */
export const HERO_TOTAL_TRAVEL = SHELF_TRAVEL + SUBTITLE_HEIGHT;
export const HERO_TITLE_SWAP = SHELF_TRAVEL + SUBTITLE_HEIGHT / 2;

interface HeroParts {
  topInset: number;
  titleHeight: number;
  subtitleHeight: number;
  hasShelf: boolean;
}

export function heroHeights({ topInset, titleHeight, subtitleHeight, hasShelf }: HeroParts) {
  const shelfTravel = hasShelf ? SHELF_TRAVEL : 0;
  const below = SHEET_LIP_HEIGHT + (hasShelf ? spacing.md : spacing.lg);
  const expanded = topInset + titleHeight + subtitleHeight + shelfTravel + below;
  const travel = shelfTravel + subtitleHeight;
  return {
    expanded,
    collapsed: expanded - travel,
    travel,
    shelfTravel,
    swap: shelfTravel + subtitleHeight / 2,
  };
}

/** Where the shelf has faded away; without a band it would flicker there. */
const SHELF_GONE = 0.75 * SHELF_TRAVEL;
const BAND = 2;

export const isShelfHidden = (isHidden: boolean, y: number): boolean =>
  isHidden ? y >= SHELF_GONE - BAND : y > SHELF_GONE + BAND;

/** Leads from one value to another while the page scrolls from one offset to another, and no further. */
export function whileScrolling(
  scrollY: Animated.Value,
  [start, end]: [start: number, end: number],
  outputRange: [number, number],
) {
  const inputRange = [start, Math.max(end, start + 0.0001)];
  return scrollY.interpolate({ inputRange, outputRange, extrapolate: "clamp" });
}

/** In the offsets of the page: where the hero has collapsed, and where its titles change places. */
export interface CollapseRange {
  total: number;
  swap: number;
}

/** What the card below does meanwhile: its title fades, and it takes up the room. */
export function whileCollapsing(scrollY: Animated.Value, { total, swap }: CollapseRange) {
  // The shelf has gone by then.
  const start = Math.max(0, 2 * swap - total);
  return {
    fade: whileScrolling(scrollY, [start, swap], [1, 0]),
    share: (values: [number, number]) => whileScrolling(scrollY, [start, total], values),
  };
}
