import type { LearningSpaceSummary, UserSettings } from "@/services/userSettings";
import { flag, number, oneOf, optional, type Read, recordInEitherCase, required, text } from "./answer";

/** Names every field, so that saving the result removes what the server no longer sends. */
type Fields<T> = { [K in keyof T]-?: Read<T[K]> };

const LEARNING_SPACE: Fields<LearningSpaceSummary> = {
  id: required(number),
  learningLanguage: text,
  supportLocale: optional(text),
  proficiencyLevel: optional(text),
  preferredArticleLevel: optional(text),
  preferredArticleLength: optional(number),
  dailyReviewGoal: optional(number),
  orvoFeedbackProbability: optional(number),
  status: optional(text),
};
export const mapLearningSpace: Read<LearningSpaceSummary> = recordInEitherCase(LEARNING_SPACE);

const SETTINGS: Fields<UserSettings> = {
  autoAddOnArticleClick: optional(flag),
  highlightMasteredWordsInReading: optional(flag),
  autoTranslation: optional(flag),
  autoAddWords: optional(flag),
  autoHighlightWords: optional(flag),
  showExampleSentenceTranslationInWordbook: optional(flag),
  showExampleSentenceTranslationInReview: optional(flag),
  reviewFrontCard: optional(oneOf("word", "example")),
  reviewAutoPlay: optional(flag),
  reviewSetupSeen: optional(flag),
  learningSpaceOnboardingCompleted: optional(flag),
  guideStatus: optional(oneOf("pending", "done", "skipped")),
  orvoFeedbackProbability: optional(number),
  dailyReviewGoal: optional(number),
  taskIntensity: optional(oneOf("", "light", "standard", "intense")),
  resolvedTaskIntensity: optional(oneOf("light", "standard", "intense")),
  theme: optional(oneOf("light", "dark", "system")),
  englishLevel: optional(text),
  proficiencyLevel: optional(text),
  nativeLocale: optional(text),
  uiLocale: optional(text),
  defaultSupportLocale: optional(text),
  supportLocale: optional(text),
  learningLanguage: optional(text),
  currentLearningSpaceId: optional(number),
  defaultLearningSpaceId: optional(number),
  activeLearningSpaceId: optional(number),
  resolvedLearningSpaceId: optional(number),
  effectiveUiLocale: optional(text),
  effectiveSupportLocale: optional(text),
  currentLearningSpace: optional(mapLearningSpace),
};
export const mapSettings: Read<UserSettings> = recordInEitherCase(SETTINGS);
