import { subscribeCachedUserSettings, type UserSettings } from "@/services/userSettings";

const languagesOf = (settings: UserSettings) => [
  settings.effectiveUiLocale || settings.uiLocale,
  settings.effectiveSupportLocale || settings.supportLocale,
];

/** Whoever reads the app or its explanations in another language from now on has no use for the server's earlier words. */
export function onNewLanguages(renew: () => void): void {
  let known: (string | undefined)[] = [];
  subscribeCachedUserSettings((settings) => {
    const before = known;
    known = languagesOf(settings);
    if (known.some((language, at) => language && before[at] && language !== before[at])) renew();
  });
}
