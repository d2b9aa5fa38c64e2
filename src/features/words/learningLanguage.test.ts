import { setApiClientCachedSettings } from "@/data/http";
import { inLearningLanguage } from "./learningLanguage";

test.each([
  ["en", "A ship “came”.", "en"],
  ["en", "船 means ship.", "zh-TW"],
  ["ja", "船が来た。", "ja"],
])("while one learns %s, %j is read as %s", (learningLanguage, text, language) => {
  setApiClientCachedSettings({ learningLanguage, supportLocale: "zh-TW" });
  expect(inLearningLanguage(text)).toEqual({ lang: language, accessibilityLanguage: language });
});
