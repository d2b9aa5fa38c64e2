import type { MessageKey } from "@/i18n/messages";
import type { WordSnapPackDetail } from "./packs";

export const difficultyLabel = (difficulty: WordSnapPackDetail["difficulty"]): MessageKey =>
  `wordsnap_difficulty_${difficulty || "medium"}`;
