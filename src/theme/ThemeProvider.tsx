import type { Theme } from "@react-navigation/native";
import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from "react";
import { useColorScheme } from "react-native";
import { setSystemTheme } from "@/platform/systemParts";
import {
  loadCachedUserSettings,
  subscribeCachedUserSettings,
  type UserSettings,
} from "@/services/userSettings";
import { darkColors, lightColors, type ThemeColors } from "./colors";

export type ThemeMode = "light" | "dark" | "system";

export interface ThemeContextValue {
  colors: ThemeColors;
  /** What the user chose. */
  mode: ThemeMode;
  /** What is applied now. */
  scheme: "light" | "dark";
  /** For the running process only; the settings screen changes the stored theme. */
  setMode: (mode: ThemeMode) => void;
  isDark: boolean;
}

const ThemeContext = createContext<ThemeContextValue>({
  colors: lightColors,
  mode: "system",
  scheme: "light",
  setMode: () => {},
  isDark: false,
});

function isThemeMode(value: unknown): value is ThemeMode {
  return value === "light" || value === "dark" || value === "system";
}

// Read with the program, so that where storage answers at once the first picture has the chosen palette already.
let modeAtStart: ThemeMode = "system";
loadCachedUserSettings().then((settings) => {
  if (isThemeMode(settings?.theme)) modeAtStart = settings.theme;
});

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [mode, setMode] = useState<ThemeMode>(modeAtStart);
  const deviceScheme = useColorScheme();

  useEffect(() => {
    let isShown = true;
    const follow = (settings: UserSettings | null) => {
      if (isShown && isThemeMode(settings?.theme)) setMode(settings.theme);
    };
    loadCachedUserSettings().then(follow);
    const unsubscribe = subscribeCachedUserSettings(follow);
    return () => {
      isShown = false;
      unsubscribe();
    };
  }, []);

  useEffect(() => setSystemTheme(mode), [mode]);

  const isDark = (mode === "system" ? deviceScheme : mode) === "dark";
  const theme = useMemo<ThemeContextValue>(
    () => ({
      colors: isDark ? darkColors : lightColors,
      mode,
      scheme: isDark ? "dark" : "light",
      setMode,
      isDark,
    }),
    [mode, isDark],
  );

  return <ThemeContext.Provider value={theme}>{children}</ThemeContext.Provider>;
}

export function useTheme(): ThemeContextValue {
  return useContext(ThemeContext);
}

/** `createStyles` stands at module level: the styles are built anew only when it or the palette changes. */
export function useThemedStyles<Styles>(createStyles: (colors: ThemeColors) => Styles): Styles {
  const { colors } = useTheme();
  return useMemo(() => createStyles(colors), [colors, createStyles]);
}

export function buildNavigationTheme(colors: ThemeColors, dark: boolean): Theme {
  return {
    dark,
    colors: {
      primary: colors.accent,
      background: colors.background,
      card: colors.surface,
      text: colors.textPrimary,
      border: colors.border,
      notification: colors.accent,
    },
    fonts: {
      regular: { fontFamily: "System", fontWeight: "400" },
      medium: { fontFamily: "System", fontWeight: "500" },
      bold: { fontFamily: "System", fontWeight: "700" },
      heavy: { fontFamily: "System", fontWeight: "800" },
    },
  };
}
