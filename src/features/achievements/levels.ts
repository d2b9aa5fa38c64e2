/** Levels rise in tiers of three stars. */
export const LEVEL_STAR_MAX = 3;

const LAST_TIER = 9;
const stepOf = (level: number) => Math.max(1, level) - 1;

/** Counts from 0. After the last tier only the stars go on. */
export const levelTier = (level: number) => Math.min(LAST_TIER, Math.floor(stepOf(level) / LEVEL_STAR_MAX));

/** From 1 to 3. */
export const levelStarCount = (level: number) => (stepOf(level) % LEVEL_STAR_MAX) + 1;
