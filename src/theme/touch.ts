import type { Insets, TextStyle, ViewStyle } from "react-native";

export const MIN_TOUCH_SIZE = 44;
export const ICON_BUTTON_SIZE = 44;

/** Widens the touch area of a control drawn `size` wide to `target`. */
export function hitSlopForSize(size: number, target: number = MIN_TOUCH_SIZE): Required<Insets> {
  const slop = Math.max(0, Math.ceil((target - size) / 2));
  return { top: slop, bottom: slop, left: slop, right: slop };
}

export const HIT_SLOP_ICON_36 = hitSlopForSize(36);

/** Short words in running text get more room at their sides. */
export function wordTokenHitSlop(text: string): Required<Insets> {
  const length = [...text.trim()].length;
  const side = length <= 2 ? 12 : length <= 4 ? 8 : 6;
  return { top: 8, bottom: 8, left: side, right: side };
}

export function controlMinHeight(height: number): ViewStyle {
  return { minHeight: height };
}

/** Android pads text above and below its glyphs, which puts it off centre in an input. */
export const androidInputTextFix: TextStyle = { includeFontPadding: false, textAlignVertical: "center" };

export function resolveControlTypography(style: TextStyle | undefined, platform: string): TextStyle {
  if (platform !== "android") return {};
  return {
    ...androidInputTextFix,
    lineHeight: Math.max(style?.lineHeight ?? 0, Math.ceil((style?.fontSize ?? 14) * 1.4)),
  };
}
