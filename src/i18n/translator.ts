import { getDeviceAppLocale } from "./deviceLocale";
import { LEARNING_LANGUAGE_LABELS } from "./learningLanguages";
import { type AppLocale, normalizeAppLocale } from "./locales";
import { getMessage, type MessageKey, type MessageValues, type Translator } from "./messages";

/** The language that a tag means, else the device's, else English. */
export function resolveMobileCoreLocale(tag?: string | null): AppLocale {
  return normalizeAppLocale(tag) ?? getDeviceAppLocale() ?? "en";
}

/** For code without a hook at hand, such as an alert raised from a callback. */
export function getMobileCoreMessage(
  tag: string | null | undefined,
  key: MessageKey,
  values?: MessageValues,
): string {
  return getMessage(resolveMobileCoreLocale(tag), key, values);
}

/** Reads English until the dictionary is in memory, and that dictionary from then on. */
export function createMobileCoreTranslator(tag: string | null | undefined): Translator {
  return (key, values) => getMobileCoreMessage(tag, key, values);
}

/** The name of a learning language in the interface's language. */
export function getMobileLearningLanguageLabel(
  interfaceTag: string | null | undefined,
  learningLanguage: string | null | undefined,
  fallbackLabel?: string | null,
): string {
  const labels: Record<string, string> = LEARNING_LANGUAGE_LABELS[resolveMobileCoreLocale(interfaceTag)];
  const code = (learningLanguage ?? "").trim().toLowerCase();
  return labels[code] || fallbackLabel?.trim() || code.toUpperCase();
}
