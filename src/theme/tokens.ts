import { Platform, type TextStyle, type ViewStyle } from "react-native";
import { elevation } from "@/platform/elevation";

export const spacing = { xs: 4, sm: 8, md: 16, lg: 24, xl: 32, xxl: 48 } as const;

export const typography = {
  fontSize: { xxs: 11, xs: 12, sm: 14, md: 16, lg: 20, xl: 24, xxl: 28, xxxl: 32 },
  fontWeight: { regular: "400", medium: "500", semibold: "600", bold: "700", extrabold: "800" },
  fontFamily: {
    regular: "System",
    medium: "System",
    bold: "System",
    /** every letter as wide as the next */
    code: Platform.select({ ios: "Courier", default: "monospace" }),
  },
} as const;

export const radius = { xs: 6, sm: 8, md: 12, lg: 16, xl: 24, xxl: 28, full: 999 } as const;

export const shadows = {
  none: {},
  sm: elevation(1),
  md: elevation(3),
  lg: elevation(5),
} satisfies Record<string, ViewStyle>;

export const SCREEN_PADDING_H = spacing.md;

/** A hero ends in a strip of the page's background with round top corners, as if the page rose over it. */
export const SHEET_LIP_HEIGHT = SCREEN_PADDING_H;
export const SHEET_LIP_RADIUS = SCREEN_PADDING_H;

export const TOP_INSET_FLOOR = spacing.xxl;

/** Top padding of a screen whose content begins under the status bar. */
export function topInsetPadding(topInset: number): number {
  return Math.max(topInset + spacing.sm, TOP_INSET_FLOOR);
}

/** Line height for a font size. */
export function leading(fontSize: number, factor = 1.5): number {
  return Math.round(fontSize * factor);
}

/** The full-width pill that ends creation and submission screens; its fill and text colour are the caller's. */
export const PRIMARY_BAR: ViewStyle = {
  minHeight: 56,
  paddingVertical: spacing.md,
  borderRadius: radius.full,
  alignItems: "center",
  justifyContent: "center",
  shadowColor: "#000",
  shadowOpacity: 0.18,
  shadowRadius: 8,
  shadowOffset: { width: 0, height: 4 },
  elevation: 4,
};

export const PRIMARY_BAR_TEXT: TextStyle = {
  fontSize: typography.fontSize.md,
  fontWeight: typography.fontWeight.semibold,
};

export const PRIMARY_BAR_ICON = { size: 22, strokeWidth: 2 } as const;

export const PRIMARY_BAR_ICON_ROW: ViewStyle = {
  flexDirection: "row",
  alignItems: "center",
  gap: spacing.sm,
};

export const PRIMARY_BAR_DISABLED_SHADOW: ViewStyle = { shadowOpacity: 0, elevation: 0 };
