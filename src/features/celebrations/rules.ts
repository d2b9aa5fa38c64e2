/** "fx" celebrates on what is already on the screen, "ui" adds screens of its own. */
export type CelebrationMode = "off" | "fx" | "ui";
export type CelebrationLevel = "S" | "M" | "L";
/** "A" is confetti, "B" water. */
export type CelebrationStyle = "A" | "B";

/** What a developer's build celebrates like until its flags are touched. */
export const CELEBRATION_DEBUG_DEFAULTS: {
  mode: CelebrationMode;
  level: CelebrationLevel;
  style: CelebrationStyle;
  forceReduceMotion: boolean;
  haptics: boolean;
} = { mode: "fx", level: "S", style: "B", forceReduceMotion: false, haptics: true };

/** The weekly report and its card, for a later build. */
export const WEEKLY_REPORT_ENABLED: boolean = false;
