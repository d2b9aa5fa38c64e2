/*
 * Reads emblem strings made of a shape, a colon and a colour, and finds the background and drawing
 * colours for the second part.
 */
import { entryOf } from "@/services/entryOf";

/**
 * Also the answer when the colour is absent or not in the table, as with "wave" or "wave:pink".
 */
const GREEN = { background: "#DCFCE7", drawing: "#059669" };

const EMBLEM_BG: Partial<Record<string, typeof GREEN>> = {
  green: GREEN,
  purple: { background: "#F3E8FF", drawing: "#9333EA" },
  blue: { background: "#DBEAFE", drawing: "#2563EB" },
  coral: { background: "#FFEDD5", drawing: "#EA580C" },
  amber: { background: "#FEF3C7", drawing: "#D97706" },
};

/** Each is a shape and a colour. */
export const DEFAULT_EMBLEM_OPTIONS = [
  "orvo:green",
  "wave:blue",
  "shell:coral",
  "starfish:amber",
  "lighthouse:purple",
  "sailboat:blue",
  "star:amber",
];

/** The same in light and dark. */
export const emblemColor = (emblem: string) => entryOf(EMBLEM_BG, emblem.split(":")[1] ?? "") ?? GREEN;

/**
 * "star:amber" gives "star", and a string without a colon comes back whole.
 */
export const emblemShape = (emblem: string) => emblem.split(":")[0] ?? "";
