import { SHOWCASE_TUTORS, type ShowcaseTutorId } from "./showcase";

export type AuditionPhase = "idle" | "loading" | "playing" | "paused" | "ended" | "error";

/** Whom an audition begins with that names nobody. */
export const AUDITION_FALLBACK_TUTOR: ShowcaseTutorId = "savage";

/** The demonstrations are in English. */
export const isLearningEnglish = (language: string | undefined): boolean =>
  /^en([-_]|$)/i.test(language?.trim() ?? "");

const PRESET_TUTORS = ["jasmine", "kai", "savage", "quirky"] as const;

export const presetTutor = (personaKey: string | undefined) =>
  PRESET_TUTORS.find((key) => key === personaKey?.trim().toLowerCase());

/** The learner's tutor, if that one can be heard in an audition. */
export const homeAuditionTutor = (learner: { personaKey?: string; learningLanguage?: string }) =>
  isLearningEnglish(learner.learningLanguage) ? presetTutor(learner.personaKey) : undefined;

/** From the last tutor back to the first. */
export function nextAuditionTutor(id: string): ShowcaseTutorId {
  const at = SHOWCASE_TUTORS.findIndex((tutor) => tutor.id === id);
  return (SHOWCASE_TUTORS[at + 1] ?? SHOWCASE_TUTORS[0]).id;
}

/** Up to the first dash between words, comma or colon. */
export const shortTutorTagline = (tagline: string): string =>
  (tagline.trim().split(/\s+[-–—]{1,2}\s+|[,:、，：]/)[0] ?? "").trim();

export const SUBTITLE_SIZE = 12;
const SMALLEST_SUBTITLE = 8.5;

/** Of a text that should find room on one line. */
export function nextSubtitleFontSize(
  size: number,
  lineCount: number,
  smallest = SMALLEST_SUBTITLE,
  step = 0.5,
): number {
  if (lineCount <= 1 || size <= smallest) return size;
  return Math.max(smallest, Math.round((size - step) * 10) / 10);
}

export type CellGlyph = "play" | "spinner" | "pause" | "replay" | "alert";
type CellTapAction = "play" | "pause" | "resume" | "replay" | "retry";

const ACTIVE_CELL: Record<AuditionPhase, [CellGlyph, CellTapAction]> = {
  idle: ["play", "play"],
  loading: ["spinner", "replay"],
  playing: ["pause", "pause"],
  paused: ["play", "resume"],
  ended: ["replay", "replay"],
  error: ["alert", "retry"],
};

/** A cell is active when its line is the one that the player has. */
export const cellGlyph = (isActive: boolean, phase: AuditionPhase): CellGlyph =>
  isActive ? ACTIVE_CELL[phase][0] : "play";

/** Whatever is neither "pause" nor "resume" starts the line from its beginning. */
export const cellTapAction = (isActive: boolean, phase: AuditionPhase): CellTapAction =>
  isActive ? ACTIVE_CELL[phase][1] : "play";

/** How much of a clip has been heard, from 0 to 1. */
export function auditionProgress(phase: AuditionPhase, playedMs: number, durationMs: number): number {
  if (phase === "ended") return 1;
  if (phase !== "playing" && phase !== "paused") return 0;
  return durationMs > 0 ? Math.min(1, Math.max(0, playedMs / durationMs)) : 0;
}

export function auditionGlowState(phase: AuditionPhase): "speaking" | "thinking" | "connecting" {
  if (phase === "playing") return "speaking";
  return phase === "loading" || phase === "error" ? "connecting" : "thinking";
}
