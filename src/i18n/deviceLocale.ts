import { deviceLocales } from "@/platform/device";
import { type AppLocale, normalizeAppLocale } from "./locales";

/** The first tag that means one of the interface's languages decides. */
export function pickAppLocale(tags: readonly string[]): AppLocale | undefined {
  for (const tag of tags) {
    const locale = normalizeAppLocale(tag);
    if (locale) return locale;
  }
  return undefined;
}

let remembered: { locale: AppLocale | undefined } | undefined;

/** Asks the device once; a change of its language counts from the next start. */
export function getDeviceAppLocale(): AppLocale | undefined {
  remembered ??= { locale: readDeviceLocale() };
  return remembered.locale;
}

function readDeviceLocale(): AppLocale | undefined {
  try {
    return pickAppLocale(deviceLocales().map(({ languageTag }) => languageTag));
  } catch {
    return undefined;
  }
}

/** The language in which the first-run questions are asked: the device's before any stored one. */
export function resolveOnboardingLocale(choice: {
  deviceLanguageTag?: string | null;
  nativeLocale?: string | null;
  uiLocale?: string | null;
}): AppLocale {
  return (
    normalizeAppLocale(choice.deviceLanguageTag) ??
    normalizeAppLocale(choice.nativeLocale) ??
    normalizeAppLocale(choice.uiLocale) ??
    "en"
  );
}
