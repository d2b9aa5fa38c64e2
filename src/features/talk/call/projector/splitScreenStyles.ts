/*
 * Builds the styles for the frame of the screen and for the plan's page from the tone, the text
 * scale and the kind of device. Sizes that pass through `px` grow with the text scale, while the
 * rest are fixed or differ just between phone and tablet. Each call makes a new sheet, so a change
 * of identity does not mean that a style has changed.
 */
import { StyleSheet } from "react-native";
import { BOARD_SERIF } from "@/features/talk/board/boardLook";
import type { SplitColors } from "@/features/talk/call/immersivePalette";
import { splitHexA } from "@/features/tutors/splitColors";
import { radius } from "@/theme/tokens";
import { SCREEN_TEXT } from "./screenText";

/** The frame of the screen, and the plan's page on it. */
export function createSplitScreenStyles(tone: SplitColors, textScale: number, isTablet: boolean) {
  // Rounds to a tenth: a size of 11 at a scale of 1.25 is 13.75 and becomes 13.8.
  const px = (size: number) => Math.round(size * textScale * 10) / 10;
  // Shared by the text of a point and the padding above its dot, so that the dot stays level with
  // the first line. At a scale of 1 it is 19, and the padding is (19 − 14) / 2 = 2.5; with small
  // text the padding stops at 2.
  const lineHeight = Math.round(px(12) * 1.6);
  const accent = tone.boardAccent;
  // Both values are worked out before one is chosen, so neither argument should do any work of its
  // own.
  const pick = <Value>(phone: Value, tablet: Value) => (isTablet ? tablet : phone);
  // Width, height and radius all derive from this number; a radius of half the size is what keeps
  // the dot round, and `stampSize` works the same way.
  const dotSize = pick(14, 15);
  const stampSize = pick(36, 44);
  // Title, count and points share this colour, which is faint on a phone and bright on a tablet.
  const body = pick(SCREEN_TEXT.textFaint, SCREEN_TEXT.textBright);
  const serif = { fontFamily: BOARD_SERIF };
  // Spread into `receipt` and `days`, which add just their background, so a change here reshapes
  // both.
  const pill = { paddingHorizontal: 10, paddingVertical: 3, borderRadius: radius.full };

  // `frame` clips its content, so pages and light end at the round corners. Its radius equals the
  // one on the animated view around it and the one cut out of the beam; changing one alone would
  // leave gaps at the corners.
  return StyleSheet.create({
    frame: {
      flex: 1,
      overflow: "hidden",
      paddingTop: 12,
      paddingHorizontal: 12,
      paddingBottom: 6,
      borderWidth: 1,
      borderRadius: radius.lg,
      borderColor: tone.boardBorder,
      backgroundColor: tone.board,
    },
    head: { flexDirection: "row", gap: 12 },
    title: { ...serif, flex: 1, fontSize: px(11), lineHeight: Math.round(px(11) * 1.5), color: body },
    count: {
      ...serif,
      fontSize: px(11),
      lineHeight: Math.round(px(11) * 1.5),
      fontVariant: ["tabular-nums"],
      color: body,
    },
    track: {
      height: 3,
      marginTop: 6,
      marginBottom: 10,
      overflow: "hidden",
      borderRadius: radius.full,
      backgroundColor: SCREEN_TEXT.barTrack,
    },
    fill: { height: 3, borderRadius: radius.full, backgroundColor: accent },
    lessonName: {
      ...serif,
      marginBottom: 6,
      fontSize: px(14),
      lineHeight: Math.round(px(14) * 1.6),
      fontWeight: "600",
      color: pick(SCREEN_TEXT.text, SCREEN_TEXT.textStrong),
    },
    point: { flexDirection: "row", gap: 10, paddingVertical: 2 },
    pointText: { ...serif, flexShrink: 1, fontSize: px(12), lineHeight, color: body },
    pointDoneText: { color: SCREEN_TEXT.pointDoneText, textDecorationLine: "line-through" },
    pointDotPlace: { paddingTop: Math.max(2, (lineHeight - 14) / 2) },
    pointDot: {
      width: dotSize,
      height: dotSize,
      borderRadius: dotSize / 2,
      borderWidth: pick(1.5, 1.75),
      borderColor: pick(SCREEN_TEXT.pointRing, SCREEN_TEXT.pointRingTablet),
    },
    pointDotDone: { borderColor: accent, backgroundColor: accent },
    pointCheck: { fontSize: 9, lineHeight: 11, fontWeight: "800", color: SCREEN_TEXT.pointCheck },
    xpText: { fontSize: 11, fontWeight: "700" },
    link: { alignSelf: "flex-end", paddingTop: 4 },
    linkText: { fontSize: pick(12, 14), color: accent },
    centred: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 8 },
    stamp: {
      width: stampSize,
      height: stampSize,
      borderRadius: stampSize / 2,
      borderWidth: 2,
      alignItems: "center",
      justifyContent: "center",
      borderColor: accent,
      backgroundColor: splitHexA(accent, 0.12),
    },
    stampCheck: { fontSize: pick(16, 20), fontWeight: "700", color: accent },
    strong: {
      fontSize: pick(14, 19),
      fontWeight: "700",
      textAlign: "center",
      color: SCREEN_TEXT.textStrong,
    },
    stats: { fontSize: 11, fontVariant: ["tabular-nums"], color: SCREEN_TEXT.textFaint },
    receipt: { ...pill, backgroundColor: splitHexA(accent, 0.12) },
    receiptText: { fontSize: 11, fontWeight: "600", color: accent },
    nextDate: { fontSize: pick(11, 15), color: SCREEN_TEXT.textFaint },
    days: { ...pill, backgroundColor: SCREEN_TEXT.upcomingSubtle },
    daysText: { fontSize: pick(11, 13), fontWeight: "600", color: SCREEN_TEXT.upcoming },
    flash: { borderRadius: 12, backgroundColor: splitHexA(accent, 0.12) },
  });
}

/**
 * Taken from the function itself, so a style added or removed above reaches the components' types
 * without a second list.
 */
export type SplitScreenStyles = ReturnType<typeof createSplitScreenStyles>;
