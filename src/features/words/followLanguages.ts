import { queryClient } from "@/data/queryClient";
import { onSettingChange, type UserSettings } from "@/services/userSettings";
import { refreshWords } from "./wordCache";

const languageOfInterface = ({ effectiveUiLocale, uiLocale }: UserSettings) => effectiveUiLocale || uiLocale;

const languageOfMeanings = ({ currentLearningSpace, effectiveSupportLocale, supportLocale }: UserSettings) =>
  currentLearningSpace?.supportLocale || effectiveSupportLocale || supportLocale;

/** The server names wordbooks and explains words in the learner's languages: in another one they come anew. */
export function followLanguages(): void {
  for (const language of [languageOfInterface, languageOfMeanings]) {
    onSettingChange(language, () => refreshWords(queryClient));
  }
}
