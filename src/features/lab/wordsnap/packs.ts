/** The learner's attempts at one difficulty. */
export interface WordSnapModeProgress {
  attemptCount: number;
  bestCorrect: number;
  bestTotal: number;
}

export type WordSnapDifficulty = "easy" | "medium" | "hard" | "random";

export interface WordSnapDifficultyOption {
  difficulty: WordSnapDifficulty;
  /** words to draw from */
  count: number;
  /** words a round */
  roundSize: number;
  progress?: WordSnapModeProgress;
}

export interface WordSnapPackCard {
  packId: number;
  /** of its words */
  versionId: number;
  itemCount: number;
  slug: string;
  learningLanguage: string;
  title: string;
  subtitle?: string;
  estimatedSeconds?: number;
  /** emoji, and addresses of pictures */
  preview: string[];
  difficulties: WordSnapDifficultyOption[];
  progress?: { lastCorrect: number; lastTotal: number } | null;
}

export interface WordSnapPackList {
  learningSpaceId: number;
  learningLanguage: string;
  supportLocale: string;
  packs: WordSnapPackCard[];
}

export interface WordSnapAnswer {
  answerKey: string;
  text: string;
  ipa: string;
  /** the English in which it is spoken */
  speechLocale: string;
  isPrimary: boolean;
  sortOrder: number;
  aliases: { value: string; kind: "inflection" | "spelling" | "other" }[];
}

export interface WordSnapItem {
  id: string;
  /** empty when there is a picture */
  emoji: string;
  imageUrl?: string;
  /** in the learner's support language */
  zhHint: string;
  /** the primary answer */
  answer: string;
  ipa: string;
  /** whatever else is right */
  accepts: string[];
  answers: WordSnapAnswer[];
}

export interface WordSnapPackDetail {
  learningSpaceId: number;
  versionId: number;
  packId: number;
  slug: string;
  title: string;
  subtitle?: string;
  learningLanguage: string;
  difficulties: WordSnapDifficultyOption[];
  random?: WordSnapDifficultyOption;
  /** the one that was asked for; empty when none was */
  difficulty: WordSnapDifficulty | "";
  items: WordSnapItem[];
  availableCount: number;
  roundSize: number;
}
