import {
  getAppLocaleConfig,
  getUiLocaleOptions,
  isAppLocale,
  isVisibleUiLocale,
  normalizeAppLocale,
} from "./locales";

test.each([
  ["en_gb", "en"],
  ["en-", "en"],
  ["en-US;q=0.9", "en"],
  ["en-US, zh-CN", "en"],
  ["zh_Hant_HK", "zh-TW"],
  ["zh-HK", "zh-TW"],
  ["zh-Hans-CN", "zh-CN"],
  ["zh-SG", "zh-CN"],
  ["pt-AO", "pt-BR"],
  ["es-MX", "es"],
  [" ja ", "ja-JP"],
  [", en", undefined],
  ["nb-NO", undefined],
  ["it", undefined],
  ["in", undefined],
  ["-en", undefined],
  [" ", undefined],
  [undefined, undefined],
])("the tag %j means %s", (tag, locale) => {
  expect(normalizeAppLocale(tag)).toBe(locale);
});

test("an alias finds its entry but is no registry value itself", () => {
  expect(getAppLocaleConfig("zh")?.value).toBe("zh-CN");
  expect(["zh", "zh-cn", " zh-CN "].map(isAppLocale)).toEqual([false, false, true]);
});

test("pickers offer beta languages only where they are admitted", () => {
  expect(getUiLocaleOptions().map(({ label }) => label)).toEqual([
    "English",
    "简体中文",
    "繁體中文",
    "日本語",
    "Español",
    "Português (Brasil)",
  ]);
  expect(getUiLocaleOptions(true)).toHaveLength(14);
  expect(["pt", "de", "xx"].map(isVisibleUiLocale)).toEqual([true, false, false]);
});
