import { StyleSheet, type TextStyle } from "react-native";
import type { SplitColors } from "@/features/talk/call/immersivePalette";
import { splitCaptionSize } from "./captionMetrics";

export interface LyricLook {
  tone: SplitColors;
  isDark: boolean;
  textScale: number;
  textAlign: "center" | "left";
  /** The lines lie over the tutor. */
  overTeacher: boolean;
}

const legible = (isDark: boolean): TextStyle =>
  isDark
    ? { textShadowColor: "rgba(0,0,0,0.6)", textShadowOffset: { width: 0, height: 1 }, textShadowRadius: 10 }
    : {
        textShadowColor: "rgba(255,255,255,0.85)",
        textShadowOffset: { width: 0, height: 0 },
        textShadowRadius: 12,
      };

/** A line's letters, by who speaks and how far back it stands. */
export function lyricText(role: "user" | "ai", depth: number, look: LyricLook): TextStyle {
  const { tone, isDark, textScale, textAlign, overTeacher } = look;
  const { fontSize, lineHeight } = splitCaptionSize(role, depth);
  const size = {
    fontSize: fontSize * textScale,
    lineHeight: Math.round(lineHeight * textScale),
    textAlign,
  };
  if (role === "ai" && depth === 0) {
    return {
      ...size,
      color: tone.ai,
      fontWeight: "500",
      textShadowColor: tone.aiGlow,
      textShadowOffset: { width: 0, height: 0 },
      textShadowRadius: 22,
    };
  }
  const color = role === "ai" ? tone.aiDim : depth === 0 ? tone.user : tone.userDim;
  return { ...size, color, ...(overTeacher && legible(isDark)) };
}

export const lyricSpacing = (isCompact: boolean) =>
  isCompact
    ? { top: 18, bottom: 26, sides: 28, between: 18 }
    : { top: 24, bottom: 40, sides: 16, between: 24 };

export const centred = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, justifyContent: "center", pointerEvents: "none" },
});
