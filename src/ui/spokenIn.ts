/**
 * For a text that is not in the interface's language. Else a Chinese interface draws quotation marks as wide as its own
 * letters, and screen readers speak Chinese.
 */
export const spokenIn = (language: string) => ({ lang: language, accessibilityLanguage: language }) as object;
