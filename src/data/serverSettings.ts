import type { LearningSpaceSummary, UserSettings } from "@/services/userSettings";

type ServerRecord = Record<string, unknown>;
type FieldNames<T> = { [K in keyof T]-?: string };

const SETTINGS_FIELDS: FieldNames<Omit<UserSettings, "currentLearningSpace">> = {
  autoAddOnArticleClick: "auto_add_on_article_click",
  highlightMasteredWordsInReading: "highlight_mastered_words_in_reading",
  autoTranslation: "auto_translation",
  autoAddWords: "auto_add_words",
  autoHighlightWords: "auto_highlight_words",
  showExampleSentenceTranslationInWordbook: "show_example_sentence_translation_in_wordbook",
  showExampleSentenceTranslationInReview: "show_example_sentence_translation_in_review",
  reviewFrontCard: "review_front_card",
  reviewAutoPlay: "review_auto_play",
  reviewSetupSeen: "review_setup_seen",
  learningSpaceOnboardingCompleted: "learning_space_onboarding_completed",
  guideStatus: "guide_status",
  orvoFeedbackProbability: "orvo_feedback_probability",
  dailyReviewGoal: "daily_review_goal",
  taskIntensity: "task_intensity",
  resolvedTaskIntensity: "resolved_task_intensity",
  theme: "theme",
  englishLevel: "english_level",
  proficiencyLevel: "proficiency_level",
  nativeLocale: "native_locale",
  uiLocale: "ui_locale",
  defaultSupportLocale: "default_support_locale",
  supportLocale: "support_locale",
  learningLanguage: "learning_language",
  currentLearningSpaceId: "current_learning_space_id",
  defaultLearningSpaceId: "default_learning_space_id",
  activeLearningSpaceId: "active_learning_space_id",
  resolvedLearningSpaceId: "resolved_learning_space_id",
  effectiveUiLocale: "effective_ui_locale",
  effectiveSupportLocale: "effective_support_locale",
};

const LEARNING_SPACE_FIELDS: FieldNames<LearningSpaceSummary> = {
  id: "id",
  learningLanguage: "learning_language",
  supportLocale: "support_locale",
  proficiencyLevel: "proficiency_level",
  preferredArticleLevel: "preferred_article_level",
  preferredArticleLength: "preferred_article_length",
  dailyReviewGoal: "daily_review_goal",
  orvoFeedbackProbability: "orvo_feedback_probability",
  status: "status",
};

/** Every field is named in the result, so that saving it removes what the server no longer sends. */
function mapFields<T>(record: ServerRecord, fields: FieldNames<T>): T {
  const entries = Object.entries<string>(fields).map(([name, serverName]) => [
    name,
    record[serverName] ?? undefined,
  ]);
  return Object.fromEntries(entries) as T;
}

export const mapSettings = (record: ServerRecord): UserSettings => ({
  ...mapFields(record, SETTINGS_FIELDS),
  currentLearningSpace: mapLearningSpace(record.current_learning_space as ServerRecord | null | undefined),
});

export const mapLearningSpace = (
  record: ServerRecord | null | undefined,
): LearningSpaceSummary | undefined => (record ? mapFields(record, LEARNING_SPACE_FIELDS) : undefined);
