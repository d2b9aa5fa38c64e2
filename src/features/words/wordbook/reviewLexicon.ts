import { textHash } from "@/data/textHash";

/** A lexicon as the sheet shows it in which one picks what to review. */
export interface ReviewLexiconEntry {
  id: number;
  name: string;
  color: string;
  /** Its words are in today's review. */
  enrolled: boolean;
  /** One of the learner's wordbooks, whose words are not learned yet. */
  isPending?: boolean;
  /** The one that the learner works in. */
  selected: boolean;
  todayDue?: number;
  totalRequired?: number;
  totalCompleted?: number;
  unreleasedCount?: number;
  dailyNewWordLimit?: number;
  taskStatus?: string;
  description?: string;
  wordCount?: number;
  cefrBand?: string;
  /** How many words a learner should know before. */
  entryVocab?: number;
}

export const NEW_WORDS = { usual: 10, step: 5, least: 5, most: 100 };

const BAND_COLORS: Record<string, string> = {
  a1: "#00B86C",
  a2: "#00B86C",
  b1: "#3B82F6",
  b2: "#F59E0B",
  c1: "#8B5CF6",
  c2: "#EF4444",
};

export const cefrColor = (band: string): string => BAND_COLORS[band.toLowerCase()] ?? "#6B7280";

/** To the nearest thousand, and never none. */
export const roundEntryVocab = (words: number): number => Math.max(1000, Math.round(words / 1000) * 1000);

const COVER_COLORS = [
  "#F59E0B",
  "#3B82F6",
  "#8B5CF6",
  "#EC4899",
  "#14B8A6",
  "#EF4444",
  "#6366F1",
  "#0EA5E9",
  "#84CC16",
  "#F97316",
] as const;

/** The same colour for the same code, for a lexicon that has none of its own. */
export const fallbackCoverColor = (code: string): string =>
  COVER_COLORS[textHash(code) % COVER_COLORS.length] ?? COVER_COLORS[0];
