import { onSettingChange, supportLocaleOf, type UserSettings } from "@/services/userSettings";

const languageOfInterface = ({ effectiveUiLocale, uiLocale }: UserSettings) => effectiveUiLocale || uiLocale;

/** The server names lessons and wordbooks and explains words in the learner's languages: in another one they come anew. */
export function onNewLanguages(renew: () => void): void {
  for (const language of [languageOfInterface, supportLocaleOf]) onSettingChange(language, renew);
}
