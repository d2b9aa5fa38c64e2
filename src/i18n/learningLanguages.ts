import type { AppLocale } from "./locales";

type LearningLanguage = "en" | "es" | "fr" | "it" | "pt";

/** The names of the languages one can learn, in each language of the interface. */
export const LEARNING_LANGUAGE_LABELS: Record<AppLocale, Record<LearningLanguage, string>> = {
  en: { en: "English", es: "Spanish", fr: "French", it: "Italian", pt: "Portuguese" },
  "zh-CN": { en: "英文", es: "西班牙文", fr: "法文", it: "意大利文", pt: "葡萄牙文" },
  "zh-TW": { en: "英文", es: "西班牙文", fr: "法文", it: "義大利文", pt: "葡萄牙文" },
  "ja-JP": { en: "英語", es: "スペイン語", fr: "フランス語", it: "イタリア語", pt: "ポルトガル語" },
  es: { en: "Inglés", es: "Español", fr: "Francés", it: "Italiano", pt: "Portugués" },
  "pt-BR": { en: "Inglês", es: "Espanhol", fr: "Francês", it: "Italiano", pt: "Português" },
  "ko-KR": { en: "영어", es: "스페인어", fr: "프랑스어", it: "이탈리아어", pt: "포르투갈어" },
  ms: {
    en: "Bahasa Inggeris",
    es: "Bahasa Sepanyol",
    fr: "Bahasa Perancis",
    it: "Bahasa Itali",
    pt: "Bahasa Portugis",
  },
  hi: { en: "अंग्रेज़ी", es: "स्पेनिश", fr: "फ़्रेंच", it: "इतालवी", pt: "पुर्तगाली" },
  fr: { en: "Anglais", es: "Espagnol", fr: "Français", it: "Italien", pt: "Portugais" },
  de: { en: "Englisch", es: "Spanisch", fr: "Französisch", it: "Italienisch", pt: "Portugiesisch" },
  id: { en: "Inggris", es: "Spanyol", fr: "Prancis", it: "Italia", pt: "Portugis" },
  th: { en: "อังกฤษ", es: "สเปน", fr: "ฝรั่งเศส", it: "อิตาลี", pt: "โปรตุเกส" },
  vi: {
    en: "Tiếng Anh",
    es: "Tiếng Tây Ban Nha",
    fr: "Tiếng Pháp",
    it: "Tiếng Ý",
    pt: "Tiếng Bồ Đào Nha",
  },
};
