import type { ViewStyle } from "react-native";
import { radius } from "@/theme/tokens";

/** Every article stands on such a card, its cover first. */
export const ARTICLE_CARD: ViewStyle = {
  flexDirection: "row",
  gap: 12,
  padding: 12,
  borderRadius: radius.lg,
};

const CEFR_COLORS = {
  a: { light: { bg: "#e3f6ec", fg: "#00915a" }, dark: { bg: "#10331f", fg: "#4fdea1" } },
  b1: { light: { bg: "#e5effc", fg: "#2b6cd4" }, dark: { bg: "#16283f", fg: "#7fb2f4" } },
  b2: { light: { bg: "#ede9fd", fg: "#6a4fd8" }, dark: { bg: "#241d42", fg: "#b0a0f6" } },
  other: { light: { bg: "#fdeee0", fg: "#c96e1d" }, dark: { bg: "#382413", fg: "#eda860" } },
} as const;

/** The colours of the chip that names a level. */
export function cefrColors(code: string, dark: boolean): { bg: string; fg: string } {
  const level = code.toLowerCase();
  const band = level.startsWith("a") ? "a" : level === "b1" || level === "b2" ? level : "other";
  return CEFR_COLORS[band][dark ? "dark" : "light"];
}

/** What a cover is painted on, by the name of its palette. */
export const COVER_BG = {
  mist: { light: "#e4e8fa", dark: "#262b45" },
  shell: { light: "#fae2ee", dark: "#3a2434" },
  sky: { light: "#e4f2fc", dark: "#1d2f41" },
  sand: { light: "#f8edd8", dark: "#352d1a" },
  mint: { light: "#e9f6e2", dark: "#20331e" },
  stone: { light: "#e8ecf0", dark: "#21272d" },
};

export const coverColor = (palette = "", dark: boolean): string =>
  (COVER_BG[palette as keyof typeof COVER_BG] ?? COVER_BG.stone)[dark ? "dark" : "light"];
