import { getApiClientCachedSettingsSnapshot } from "@/data/http";

/** What the learner learns now; English while nobody knows. */
export function currentLearningLanguage(): string {
  const settings = getApiClientCachedSettingsSnapshot();
  const language = settings?.currentLearningSpace?.learningLanguage || settings?.learningLanguage;
  return String(language ?? "").trim() || "en";
}
