export const BANDS = ["a1", "a2", "b1", "b2", "c1", "c2"] as const;
export type CefrBand = (typeof BANDS)[number];

/** Nothing for a level that the app does not know. */
export const knownBand = (band: string) => BANDS.find((one) => one === band.toLowerCase());

/** "B1" for "b1". A level that the app does not know is shown as it came. */
export const bandLabel = (band: string): string => knownBand(band)?.toUpperCase() ?? band;

/** 0 for A1 to 5 for C2; 0 also for what is none of them. */
export const ordinalOf = (band: string): number => Math.max(0, BANDS.indexOf(knownBand(band) ?? "a1"));
