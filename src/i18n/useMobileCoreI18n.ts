import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { setSystemLanguage } from "@/platform/systemParts";
import {
  loadCachedUserSettings,
  subscribeCachedUserSettings,
  type UserSettings,
} from "@/services/userSettings";
import { type AppLocale, normalizeAppLocale } from "./locales";
import { isLocaleLoaded, loadLocale, type Translator } from "./messages";
import {
  createMobileCoreTranslator,
  getMobileLearningLanguageLabel,
  resolveMobileCoreLocale,
} from "./translator";

export interface InterfaceTexts {
  locale: AppLocale;
  t: Translator;
  /** The name of a learning language; `fallback` is for one that the app does not know. */
  learningLanguageLabel: (code: string | null | undefined, fallback?: string | null) => string;
}

const built = new Map<string, InterfaceTexts>();

/** One object for a language, and another once its dictionary has come: what hangs on `t` is renewed just then. */
function textsIn(locale: AppLocale): InterfaceTexts {
  const id = `${locale} ${isLocaleLoaded(locale)}`;
  const texts = built.get(id) ?? {
    locale,
    t: createMobileCoreTranslator(locale),
    learningLanguageLabel: (code, fallback) => getMobileLearningLanguageLabel(locale, code, fallback),
  };
  built.set(id, texts);
  return texts;
}

/** A language is shown when its dictionary has come; if that fails, with English texts. */
async function readyTexts(locale: AppLocale): Promise<InterfaceTexts> {
  await loadLocale(locale).catch(() => {});
  return textsIn(locale);
}

/**
 * The language of the learner's settings is followed once for the whole app, from the start, so that a screen
 * opens in it and does not begin with the device's.
 */
const followed = createStore<{ texts: InterfaceTexts; isReady: boolean }>(() => ({
  texts: textsIn(resolveMobileCoreLocale()),
  isReady: false,
}));
let latestRequest = 0;
/** A dictionary may hang. The app does not: it opens in English, and changes once the dictionary is there. */
const LONGEST_WAIT_MS = 3000;
let isLoading = false;

async function applyLocale(locale: AppLocale): Promise<void> {
  latestRequest += 1;
  const request = latestRequest;
  isLoading = true;
  const timer = setTimeout(() => followed.setState({ isReady: true }), LONGEST_WAIT_MS);
  const texts = await readyTexts(locale);
  clearTimeout(timer);
  if (request !== latestRequest) return;
  isLoading = false;
  followed.setState({ texts, isReady: true });
  setSystemLanguage(locale);
}

function settingsLocale(settings: UserSettings | null): AppLocale | undefined {
  return normalizeAppLocale(settings?.effectiveUiLocale || settings?.uiLocale);
}

loadCachedUserSettings().then((settings) =>
  applyLocale(settingsLocale(settings) ?? resolveMobileCoreLocale()),
);
subscribeCachedUserSettings((settings) => {
  const locale = settingsLocale(settings);
  if (locale) applyLocale(locale);
});

/** A dictionary that did not come is asked for again by whatever opens next. */
function askAgain(): void {
  const { locale } = followed.getState().texts;
  if (!isLoading && !isLocaleLoaded(locale)) applyLocale(locale);
}

/** False until the first texts are in their language; the root shows none before. */
export function useAreTextsReady(): boolean {
  return useStore(followed, (state) => state.isReady);
}

/** The interface's texts in the language of the learner's settings, or in the one that is asked for. */
export function useMobileCoreI18n(explicitLocale?: string | null): InterfaceTexts {
  const settingsTexts = useStore(followed, (state) => state.texts);
  const [ownTexts, setOwnTexts] = useState(() =>
    explicitLocale ? textsIn(resolveMobileCoreLocale(explicitLocale)) : undefined,
  );

  useEffect(() => {
    if (!explicitLocale) return askAgain();
    let isWanted = true;
    readyTexts(resolveMobileCoreLocale(explicitLocale)).then((texts) => {
      if (isWanted) setOwnTexts(texts);
    });
    return () => {
      isWanted = false;
    };
  }, [explicitLocale]);

  return (explicitLocale && ownTexts) || settingsTexts;
}
