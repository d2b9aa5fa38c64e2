import type { TextStyle, ViewStyle } from "react-native";
import { StyleSheet } from "react-native";
import { darkColors, lightColors, type ThemeColors } from "@/theme/colors";
import { leading, radius, spacing, typography } from "@/theme/tokens";
import type { MarkdownLook } from "@/ui/controls/Markdown";

/** The typeface of chalk and print, for boards beside a standing tutor. */
export const BOARD_SERIF = "serif";

/** For a board that stands large beside the tutor. */
export interface BoardSplit {
  /** of the letters */
  scale: number;
  accent: string;
}

export type OptionState = "plain" | "picked" | "correct" | "wrong";

interface OptionLook {
  box: ViewStyle;
  /** of its check mark or cross */
  mark?: string;
}

export interface BoardLook {
  colors: ThemeColors;
  markdown: MarkdownLook;
  title: TextStyle;
  optionText: TextStyle;
  option: Record<OptionState, OptionLook>;
  /** Options that do not count now step back. */
  muted: ViewStyle;
  rule: string;
  sunken: string;
}

const MUTED = { opacity: 0.55 };

const HIGHLIGHTER = {
  light: { color: "#111827", backgroundColor: "#FDE68A" },
  dark: { color: "#FDE68A", backgroundColor: "rgba(252, 211, 77, 0.18)" },
  split: { color: "#FCD34D", backgroundColor: "rgba(252, 211, 77, 0.16)" },
};

const lightOptions = (colors: ThemeColors): BoardLook["option"] => ({
  plain: { box: { borderColor: colors.border } },
  picked: { box: { borderColor: colors.accent, backgroundColor: colors.accentSubtle } },
  correct: {
    box: { borderColor: colors.success, backgroundColor: colors.successSubtle },
    mark: colors.successText,
  },
  wrong: {
    box: { borderColor: colors.danger, backgroundColor: colors.dangerSubtle },
    mark: colors.dangerText,
  },
});

const darkOptions: BoardLook["option"] = {
  plain: { box: { borderColor: "rgba(255, 255, 255, 0.16)", backgroundColor: "rgba(0, 0, 0, 0.24)" } },
  picked: { box: { borderColor: "#00B86C", backgroundColor: "rgba(0, 184, 108, 0.18)" } },
  correct: { box: { borderColor: "#34D399", backgroundColor: "rgba(52, 211, 153, 0.16)" }, mark: "#6EE7B7" },
  wrong: { box: { borderColor: "#FB7185", backgroundColor: "rgba(251, 113, 133, 0.16)" }, mark: "#FDA4AF" },
};

/** A board can be dark in a light app: it then keeps to colours of its own. */
export function boardLook(isDark: boolean, split?: BoardSplit): BoardLook {
  const colors = isDark ? darkColors : lightColors;
  const ink = isDark ? "#E2E8F0" : colors.textPrimary;
  const rule = isDark ? "rgba(255, 255, 255, 0.16)" : colors.border;
  const sunken = isDark ? "rgba(0, 0, 0, 0.24)" : colors.surfaceSunken;
  const hairline = { borderWidth: StyleSheet.hairlineWidth, borderColor: rule };

  const size = split ? Math.round(14 * split.scale * 10) / 10 : typography.fontSize.sm;
  const serif = split && { fontFamily: BOARD_SERIF };
  const body: TextStyle = {
    ...serif,
    fontSize: size,
    lineHeight: split ? leading(size, 1.6) : 22,
    color: ink,
  };
  const heading = (phoneSize: number): TextStyle => ({
    ...body,
    fontSize: split ? size : phoneSize,
    fontWeight: "700",
  });

  return {
    colors,
    rule,
    sunken,
    muted: MUTED,
    option: isDark ? darkOptions : lightOptions(colors),
    title: split
      ? { ...body, fontWeight: "600" }
      : { color: ink, fontSize: 16, lineHeight: 22, fontWeight: "700" },
    optionText: split ? { ...body, lineHeight: leading(size, 1.45) } : { ...body, lineHeight: 20 },
    markdown: {
      page: { gap: spacing.sm },
      text: body,
      h1: heading(15),
      h2: heading(15),
      h3: heading(typography.fontSize.sm),
      h4: heading(typography.fontSize.sm),
      strong: { fontWeight: "700", ...HIGHLIGHTER[split ? "split" : isDark ? "dark" : "light"] },
      em: { fontStyle: "italic", color: isDark ? "#CBD5E1" : colors.textSecondary },
      s: { textDecorationLine: "line-through", color: isDark ? "#CBD5E1" : colors.textSecondary },
      code: {
        fontWeight: "500",
        borderRadius: radius.xs,
        ...(isDark
          ? { color: "#FDE68A", backgroundColor: "rgba(251, 191, 36, 0.18)" }
          : { color: colors.wordHighlightText, backgroundColor: colors.wordHighlight }),
      },
      codeBlock: {
        ...hairline,
        padding: 10,
        borderRadius: radius.sm,
        fontFamily: typography.fontFamily.code,
        fontSize: 13,
        lineHeight: 20,
        color: ink,
        backgroundColor: sunken,
      },
      marker: { width: 22, color: split?.accent ?? (isDark ? "#CBD5E1" : colors.textSecondary) },
      quote: {
        gap: spacing.sm,
        paddingVertical: spacing.sm,
        paddingHorizontal: 12,
        borderLeftWidth: 3,
        borderLeftColor: isDark ? "#FBBF24" : colors.accent,
        backgroundColor: sunken,
      },
      rule: { height: StyleSheet.hairlineWidth, backgroundColor: rule },
      table: {
        borderTopWidth: StyleSheet.hairlineWidth,
        borderLeftWidth: StyleSheet.hairlineWidth,
        borderColor: rule,
      },
      cell: {
        flex: 1,
        padding: 6,
        borderRightWidth: StyleSheet.hairlineWidth,
        borderBottomWidth: StyleSheet.hairlineWidth,
        borderColor: rule,
      },
      cellText: body,
    },
  };
}
