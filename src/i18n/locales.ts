export interface AppLocaleConfig {
  value: AppLocale;
  displayName: string;
  nativeLabel: string;
  zhLabel: string;
  aliases: readonly string[];
  uiEnabled: boolean;
  supportEnabled: boolean;
  interfaceLanguageEnabled: boolean;
  uiReleaseStage: "public" | "beta";
  supportReleaseStage: "public" | "hidden";
}

export interface LocaleOption {
  value: AppLocale;
  label: string;
}

const NAMES = [
  ["en", "English", "English", "英文", ["en-US", "en-GB"], "public"],
  ["zh-CN", "Simplified Chinese", "简体中文", "简体中文", ["zh", "zh-Hans"], "public"],
  ["zh-TW", "Traditional Chinese", "繁體中文", "繁体中文", ["zh-HK", "zh-Hant"], "public"],
  ["ja-JP", "Japanese", "日本語", "日文", ["ja"], "public"],
  ["es", "Spanish", "Español", "西班牙文", ["es-ES", "es-419"], "public"],
  ["pt-BR", "Brazilian Portuguese", "Português (Brasil)", "巴西葡萄牙文", ["pt", "pt-PT"], "public"],
  ["ko-KR", "Korean", "한국어", "韩文", ["ko"], "beta"],
  ["ms", "Malay", "Bahasa Melayu", "马来文", ["ms-MY"], "beta"],
  ["hi", "Hindi", "हिन्दी", "印地文", ["hi-IN"], "beta"],
  ["fr", "French", "Français", "法文", ["fr-FR"], "beta"],
  ["de", "German", "Deutsch", "德文", ["de-DE"], "beta"],
  ["id", "Indonesian", "Bahasa Indonesia", "印度尼西亚文", ["id-ID"], "beta"],
  ["th", "Thai", "ไทย", "泰文", ["th-TH"], "beta"],
  ["vi", "Vietnamese", "Tiếng Việt", "越南文", ["vi-VN"], "beta"],
] as const;

export type AppLocale = (typeof NAMES)[number][0];

/** The one list of the interface's languages, in the order in which pickers offer them. */
export const APP_LOCALE_REGISTRY: readonly AppLocaleConfig[] = NAMES.map(
  ([value, displayName, nativeLabel, zhLabel, aliases, uiReleaseStage]) => ({
    value,
    displayName,
    nativeLabel,
    zhLabel,
    aliases,
    uiEnabled: true,
    supportEnabled: true,
    interfaceLanguageEnabled: true,
    uiReleaseStage,
    supportReleaseStage: "public",
  }),
);

const LOCALE_BY_TAG = new Map(
  APP_LOCALE_REGISTRY.flatMap(({ value, aliases }) =>
    [value, ...aliases].map((tag) => [tag.toLowerCase(), value] as const),
  ),
);

/** Finds the language that any tag means ("zh_Hant_HK", "en-US;q=0.9"), dropping its parts from the right. */
export function normalizeAppLocale(tag: string | null | undefined): AppLocale | undefined {
  const [first = ""] = (tag ?? "").split(",");
  let candidate = first.trim().toLowerCase().replaceAll("_", "-");
  while (candidate) {
    const locale = LOCALE_BY_TAG.get(candidate);
    if (locale) return locale;
    candidate = candidate.slice(0, Math.max(0, candidate.lastIndexOf("-")));
  }
  return undefined;
}

export function getAppLocaleConfig(tag: string | null | undefined): AppLocaleConfig | undefined {
  const locale = normalizeAppLocale(tag);
  return APP_LOCALE_REGISTRY.find(({ value }) => value === locale);
}

/** Whether the text is a registry value as it stands, not merely an alias of one. */
export function isAppLocale(value: string | null | undefined): boolean {
  return APP_LOCALE_REGISTRY.some((entry) => entry.value === value?.trim());
}

export function isVisibleUiLocale(tag: string | null | undefined): boolean {
  const entry = getAppLocaleConfig(tag);
  return !!entry?.uiEnabled && entry.uiReleaseStage === "public";
}

export function isVisibleSupportLocale(tag: string | null | undefined): boolean {
  const entry = getAppLocaleConfig(tag);
  return !!entry?.supportEnabled && entry.supportReleaseStage !== "hidden";
}

export function isInterfaceLanguageLocale(tag: string | null | undefined): boolean {
  return !!getAppLocaleConfig(tag)?.interfaceLanguageEnabled;
}

function optionsWhere(isOffered: (entry: AppLocaleConfig) => boolean): LocaleOption[] {
  return APP_LOCALE_REGISTRY.filter(isOffered).map(({ value, nativeLabel }) => ({
    value,
    label: nativeLabel,
  }));
}

export function getUiLocaleOptions(includeBeta = false): LocaleOption[] {
  return optionsWhere(
    ({ uiEnabled, uiReleaseStage }) =>
      uiEnabled && (uiReleaseStage === "public" || (includeBeta && uiReleaseStage === "beta")),
  );
}

export const APP_LOCALE_OPTIONS: readonly LocaleOption[] = optionsWhere(() => true);
export const PUBLIC_UI_LOCALE_OPTIONS: readonly LocaleOption[] = getUiLocaleOptions();
export const BETA_UI_LOCALE_OPTIONS: readonly LocaleOption[] = optionsWhere(
  (entry) => entry.uiReleaseStage === "beta",
);
export const PUBLIC_SUPPORT_LOCALE_OPTIONS: readonly LocaleOption[] = optionsWhere(
  (entry) => entry.supportReleaseStage === "public",
);
export const INTERFACE_LANGUAGE_LOCALE_OPTIONS: readonly LocaleOption[] = optionsWhere(
  (entry) => entry.interfaceLanguageEnabled,
);
