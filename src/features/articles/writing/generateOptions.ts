import type { MessageKey, Translator } from "@/i18n/messages";
import type { ArticleGenerateParams } from "@/routes";
import type { UserSettings } from "@/services/userSettings";

/** What the learner may fix of an article that is to be written. An empty value leaves it to the server. */
export interface GenerateChoices {
  level: string;
  length: LengthKey;
  topic: string;
  customTopic: string;
  style: string;
  customStyle: string;
}

export type GenerateOptions = Required<Omit<ArticleGenerateParams, "words" | "random" | "reuseSavedConfig">>;

export type LengthKey = keyof typeof LENGTHS;

/** Stands for the learner's own words on the topic or style; never sent. */
export const CUSTOM = "__custom__";

export const LENGTHS = {
  auto: { words: 0, label: "core_genopt_auto", summary: "ai_article_summary_auto_length" },
  short: { words: 100, label: "core_genopt_len_short", summary: "ai_article_length_short" },
  medium: { words: 250, label: "core_genopt_len_medium", summary: "ai_article_length_medium" },
  long: { words: 450, label: "core_genopt_len_long", summary: "ai_article_length_long" },
} as const;

/** The server is told the English name, whatever the chip says. */
export const TOPICS: Record<string, MessageKey> = {
  "Daily Life": "core_genopt_topic_daily",
  Technology: "core_genopt_topic_tech",
  Travel: "core_genopt_topic_travel",
  Food: "core_genopt_topic_food",
  "History & Culture": "core_genopt_topic_history",
  Workplace: "core_genopt_topic_workplace",
  Campus: "core_genopt_topic_campus",
  "Nature & Environment": "core_genopt_topic_nature",
  Health: "core_genopt_topic_health",
  Sports: "core_genopt_topic_sports",
};

export const STYLES: Record<string, MessageKey> = {
  Narrative: "core_genopt_style_narrative",
  "News report": "core_genopt_style_news",
  Dialogue: "core_genopt_style_dialogue",
  Argumentative: "core_genopt_style_argumentative",
  Descriptive: "core_genopt_style_descriptive",
  Expository: "core_genopt_style_expository",
  "Diary entry": "core_genopt_style_diary",
};

export const NO_CHOICES: GenerateChoices = {
  level: "",
  length: "auto",
  topic: "",
  customTopic: "",
  style: "",
  customStyle: "",
};

/** What the learner chose last time, as the settings remember it. */
export function savedChoices(settings: UserSettings | null): Pick<GenerateChoices, "level" | "length"> {
  const space = settings?.currentLearningSpace;
  return {
    level:
      space?.preferredArticleLevel ||
      space?.proficiencyLevel ||
      settings?.proficiencyLevel ||
      settings?.englishLevel ||
      "",
    length: lengthKeyFromPreferredLength(space?.preferredArticleLength),
  };
}

export function lengthKeyFromPreferredLength(words = 0): LengthKey {
  if (words >= 80 && words <= 120) return "short";
  if (words >= 200 && words <= 300) return "medium";
  if (words >= 400 && words <= 500) return "long";
  return "auto";
}

export const optionsOf = (choices: GenerateChoices): GenerateOptions => ({
  proficiencyLevel: choices.level,
  targetLength: LENGTHS[choices.length].words,
  targetLengthAuto: choices.length === "auto",
  topic: choices.topic === CUSTOM ? choices.customTopic.trim() : choices.topic,
  style: choices.style === CUSTOM ? choices.customStyle.trim() : choices.style,
});

/** All choices in one line. */
export function summaryOf(choices: GenerateChoices, t: Translator): string {
  const nameOf = (value: string, custom: string, names: Record<string, MessageKey>, any: MessageKey) => {
    if (value === CUSTOM) return custom.trim() || t("core_genopt_custom");
    return t(names[value] ?? any);
  };
  return [
    nameOf(choices.topic, choices.customTopic, TOPICS, "ai_article_summary_any_topic"),
    nameOf(choices.style, choices.customStyle, STYLES, "ai_article_summary_any_style"),
    t(LENGTHS[choices.length].summary),
    choices.level.toUpperCase(),
  ]
    .filter(Boolean)
    .join(" · ");
}
