// The browser's own parts that show up around the app: the page behind it, scroll bars, filled-in fields.

export function setSystemTheme(mode: "light" | "dark" | "system"): void {
  document.documentElement.style.colorScheme = mode === "system" ? "" : mode;
}

/** Chooses the right forms of Chinese characters and the reading voice, and keeps translation offers away. */
export function setSystemLanguage(locale: string): void {
  document.documentElement.lang = locale;
}
