import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type TextStyle } from "react-native";

/** In Hindi and Thai, vowels and tones stand above the letters. */
const TALL_SCRIPTS = /[\u0900-\u097f\u0e00-\u0e7f]/;
const HEADROOM = 0.3;

/**
 * A text with a limit of lines is also cut off at its upper edge. Where letters reach above their line they get room
 * there, and everything stays in its place.
 */
export function headroomFor(text: ReactNode, style: StyleProp<TextStyle>): TextStyle | undefined {
  if (!TALL_SCRIPTS.test(String(text))) return undefined;
  const flat = StyleSheet.flatten(style) ?? {};
  const {
    fontSize = 0,
    backgroundColor,
    padding,
    paddingVertical = padding,
    paddingTop = paddingVertical,
  } = flat;
  const { margin, marginVertical = margin, marginTop = marginVertical } = flat;
  const room = Math.ceil(fontSize * HEADROOM);
  if (backgroundColor || marginTop === "auto") return undefined;
  return { paddingTop: (Number(paddingTop) || 0) + room, marginTop: (Number(marginTop) || 0) - room };
}
