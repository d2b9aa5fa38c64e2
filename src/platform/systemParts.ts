import { Appearance } from "react-native";

// The system's own parts that show up around the app: alerts, menus, the keyboard.

export function setSystemTheme(mode: "light" | "dark" | "system"): void {
  Appearance.setColorScheme(mode === "system" ? "unspecified" : mode);
}

/** Phones keep their own language. */
export function setSystemLanguage(_locale: string): void {}
