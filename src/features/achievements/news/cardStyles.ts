import { StyleSheet } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { radius, spacing, typography } from "@/theme/tokens";

const TOP = 28;
const KICKER = 20;
/** Above and below what is celebrated. */
const ROOM = 22;

/** How far below the card's upper edge the middle of a picture lies. */
export const pictureMiddle = (size: number) => TOP + KICKER + ROOM + size / 2;

/** The card that tells of a new level or badge. */
export const createCardStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      zIndex: 1,
      width: "100%",
      maxWidth: 360,
      maxHeight: "100%",
      overflow: "hidden",
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
    },
    scroller: { flexGrow: 0, flexShrink: 1 },
    content: { alignItems: "center", paddingTop: TOP, paddingHorizontal: spacing.lg },
    kicker: {
      zIndex: 1,
      fontSize: typography.fontSize.sm,
      lineHeight: KICKER,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: 0.3,
      textAlign: "center",
    },
    picture: { marginVertical: ROOM },
    title: {
      fontSize: typography.fontSize.xxl,
      fontWeight: typography.fontWeight.extrabold,
      letterSpacing: -0.3,
      textAlign: "center",
    },
  });
