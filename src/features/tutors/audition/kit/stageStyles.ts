/*
 * Builds the style sheet for header, buttons, badge, captions and pill from one palette. Each call
 * creates a new sheet, and the result is passed down to the parts, such as the header and its
 * round buttons. Sizes are the same for both palettes; colours, the text shadow and the button's
 * border depend on it.
 */
import { StyleSheet } from "react-native";
import { SUBTITLE_SIZE } from "@/features/tutors/audition/auditionRules";
import { radius } from "@/theme/tokens";
import { HEADER_TOP, type TutorStagePalette } from "./palette";

const CAPTION_SHADOW = "rgba(0,0,0,0.55)";

/**
 * Follows createStyles by itself, so a style added there is known to the components at once.
 */
export type TutorStageStyles = ReturnType<typeof createStyles>;

/** What the sheets with a tutors' stage have in common. */
export const createStyles = (palette: TutorStagePalette) => {
  // On a light palette this is false, and spreading false adds nothing, so the caption words and
  // the translation have no shadow there.
  const textShadow = palette.dark && {
    textShadowColor: CAPTION_SHADOW,
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 6,
  };
  // The header lies over the stage and must not block it: "box-none" lets touches between its
  // children through, and the title takes none, so only the buttons react. The spacer has to keep
  // the 36 by 36 of the round button it stands in for. captionWords sets no colour, unlike
  // captionMessage and translation.
  return StyleSheet.create({
    root: { backgroundColor: palette.bg, overflow: "hidden" },
    header: {
      position: "absolute",
      top: HEADER_TOP,
      left: 14,
      right: 14,
      flexDirection: "row",
      justifyContent: "space-between",
      gap: 10,
      pointerEvents: "box-none",
    },
    title: { flex: 1, alignItems: "center", pointerEvents: "none" },
    titleLine: { flexDirection: "row", alignItems: "center", gap: 7, maxWidth: "100%" },
    name: { flexShrink: 1, fontSize: 16, lineHeight: 21, fontWeight: "600", color: palette.tx },
    subtitle: { width: "100%", textAlign: "center", fontSize: SUBTITLE_SIZE, color: palette.tx3 },
    spacer: { width: 36, height: 36 },
    round: {
      width: 36,
      height: 36,
      borderRadius: 18,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: palette.roundBg,
      borderWidth: palette.dark ? 1 : 0,
      borderColor: palette.roundBorder,
    },
    badge: {
      paddingHorizontal: 7,
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: palette.badgeBg,
    },
    badgeText: { fontSize: 10.5, fontWeight: "600", color: palette.badgeFg },
    caption: { alignItems: "center", gap: 6 },
    captionWords: { fontSize: 18, lineHeight: 25, fontWeight: "500", textAlign: "center", ...textShadow },
    captionMessage: {
      fontSize: 15,
      lineHeight: 21,
      textAlign: "center",
      color: palette.dark ? palette.captionDone : palette.tx2,
    },
    translation: {
      fontSize: 13.5,
      lineHeight: 19,
      textAlign: "center",
      color: palette.tx2,
      ...textShadow,
    },
    pill: {
      paddingHorizontal: 14,
      paddingVertical: 7,
      borderRadius: radius.full,
      backgroundColor: palette.pillBg,
    },
    pillText: { fontSize: 13, fontWeight: "600", color: palette.pillFg },
  });
};
