import { setApiClientCachedSettings } from "@/data/http";
import { inLearningLanguage } from "./learningLanguage";

test.each([
  ["en", "zh-TW", "A ship “came”.", "en"],
  ["en", "zh-TW", "船 means ship.", "zh-TW"],
  ["en", "en", "你可以用英语说：“我是学生”", "zh-CN"],
  ["ja", "zh-TW", "船が来た。", "ja"],
])(
  "while one learns %s and speaks %s, %j is read as %s",
  (learningLanguage, supportLocale, text, language) => {
    setApiClientCachedSettings({ learningLanguage, supportLocale });
    expect(inLearningLanguage(text)).toEqual({ lang: language, accessibilityLanguage: language });
  },
);
