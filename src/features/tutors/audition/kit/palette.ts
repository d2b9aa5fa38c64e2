/*
 * Gives the colours of a stage as one flat set of names, so that components need not ask which
 * theme is on. A dark stage mixes its colours from the tone of the persona, apart from the error
 * colours; a light one takes nearly all from the theme and looks the same for every tutor. The
 * sheet around a dark stage reads the same tone as the stage itself, so the two backgrounds match.
 */
import { rgba, splitHexA, splitPersonaKey } from "@/features/tutors/splitColors";
import type { ThemeColors } from "@/theme/colors";
import { SPLIT_GREEN_TONE, SPLIT_PERSONA_TONES } from "@/theme/personaTones";

/** What posters have behind the tutor. */
export const STAGE_BEIGE = "#F2EFEA";
/** Width to height of the box that a tutor stands in. */
export const POSTER_AR = 0.8;
/**
 * Places the header of the shared stage styles.
 */
export const HEADER_TOP = 12;
export const TEACHER_TOP = 60;
export const MAX_POSTER_H = 305;

/**
 * A component can read only names that both palettes have, so a new colour belongs in both
 * functions.
 */
export type TutorStagePalette = ReturnType<typeof darkPalette> | ReturnType<typeof lightPalette>;

/**
 * A key without a tone of its own falls back to the green one, so there is a tone for any key.
 */
const toneOf = (personaKey: string) =>
  (SPLIT_PERSONA_TONES[splitPersonaKey(personaKey) ?? ""] ?? SPLIT_GREEN_TONE).dark;

/** A dark stage has its tutor's colours. */
export function darkPalette(personaKey: string, colors: ThemeColors) {
  const tone = toneOf(personaKey);
  // Backgrounds and borders of cells, buttons and pills are this one colour at different
  // strengths, from 0.06 to 0.22.
  const mist = (alpha: number) => rgba(tone.mist, alpha);
  return {
    dark: true,
    bg: tone.bg,
    lift: tone.lift,
    tx: tone.tx,
    tx2: tone.tx2,
    tx3: tone.tx3,
    captionPending: splitHexA(tone.ai, 0.4),
    captionDone: tone.ai,
    captionCurrent: tone.ai,
    captionGlow: splitHexA(tone.ai, 0.55),
    accent: tone.accent,
    accentText: tone.accentTx,
    cellBg: mist(0.06),
    cellBorder: mist(0.1),
    cellOnBg: mist(0.06),
    cellOnBorder: splitHexA(tone.accent, 0.55),
    cellIconBg: mist(0.1),
    cellIconFg: tone.tx2,
    cellOnIconBg: tone.accent,
    cellOnIconFg: tone.bg,
    cellFill: splitHexA(tone.accent, 0.18),
    cellFillOpacity: 1,
    sigBg: mist(0.06),
    sigBorder: mist(0.1),
    sigSub: tone.ai,
    errIconBg: colors.dangerSubtle,
    errIconFg: colors.danger,
    roundBg: mist(0.08),
    roundBorder: mist(0.14),
    roundFg: tone.tx2,
    badgeBg: mist(0.22),
    badgeFg: tone.tx,
    pillBg: mist(0.1),
    pillFg: tone.accentTx,
    thumbRing: tone.accent,
  };
}

/**
 * Where the dark palette puts the strength of the cell's fill into the colour and keeps
 * cellFillOpacity at 1, this one passes a theme colour and sets the opacity to 0.55.
 */
export const lightPalette = (colors: ThemeColors) => ({
  dark: false,
  bg: colors.surface,
  lift: STAGE_BEIGE,
  tx: colors.textPrimary,
  tx2: colors.textSecondary,
  tx3: colors.textTertiary,
  captionPending: colors.gray300,
  captionDone: colors.textPrimary,
  captionCurrent: colors.accentDark,
  captionGlow: undefined,
  accent: colors.accent,
  accentText: colors.accentDark,
  cellBg: colors.surface,
  cellBorder: colors.border,
  cellOnBg: colors.accentSubtle,
  cellOnBorder: colors.accent,
  cellIconBg: "transparent",
  cellIconFg: colors.accentDark,
  cellOnIconBg: colors.accent,
  cellOnIconFg: colors.onAccent,
  cellFill: colors.accentLight,
  cellFillOpacity: 0.55,
  sigBg: colors.warningSubtle,
  sigBorder: colors.warningBorder,
  sigSub: colors.warningText,
  errIconBg: colors.dangerSubtle,
  errIconFg: colors.danger,
  roundBg: colors.surface,
  roundBorder: "transparent",
  roundFg: colors.textPrimary,
  badgeBg: colors.neutralInverse,
  badgeFg: colors.neutralInverseOn,
  pillBg: colors.accentSubtle,
  pillFg: colors.accentDark,
  thumbRing: colors.accent,
});

/** Of the sheet that holds a stage. */
export const tutorSheetSurface = (personaKey: string, isDark: boolean, surface: string): string =>
  isDark ? toneOf(personaKey).bg : surface;
