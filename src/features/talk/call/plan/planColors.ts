import type { ThemeColors } from "@/theme/colors";

/** The sheet is dark glass in every look, with the tutor's accent. */
export const buildImmersiveBoardColors = (colors: ThemeColors, boardAccent: string): ThemeColors => ({
  ...colors,
  surface: "rgba(8,19,33,0.94)",
  border: "rgba(148,218,190,0.22)",
  textPrimary: "#F6FFF9",
  textSecondary: "#B8C8D5",
  accent: boardAccent,
  success: boardAccent,
  infoSubtle: "rgba(125,211,252,0.14)",
  gray200: "rgba(255,255,255,0.12)",
  gray300: "rgba(184,200,213,0.36)",
});
