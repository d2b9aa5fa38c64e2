/*
 * Draws the two sides of a chat: the learner's text in a bubble at the end of the line, and the
 * tutor's row of portrait, bubble and action. The tutor's bubble takes its content from outside,
 * and `useBubbleText` is exported so that such content can have the same type size as the
 * learner's. Both bubbles share one width limit, which depends on the device.
 */
import type { ReactNode } from "react";
import { type ImageSourcePropType, StyleSheet, type TextStyle, View } from "react-native";
import { HighlightedText } from "@/features/talk/chatText/HighlightedText";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { ICON_BUTTON_SIZE } from "@/theme/touch";
import { Heard } from "@/ui/controls/Heard";

const PORTRAIT = 36;

/** What is written in a bubble. */
export function useBubbleText(): TextStyle {
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  return isPhone ? styles.text : styles.largeText;
}

/** The widest a bubble grows. */
function useBubbleWidth() {
  const { isPhone } = useDeviceClass();
  // A limit, not a width: a short text makes a narrower bubble, and in a tutor's row `flexShrink`
  // lets it give way further when portrait and action leave less room.
  return { maxWidth: isPhone ? 272 : 560 };
}

interface UserBubbleProps {
  text: string;
  learningSet: ReadonlySet<string>;
}

export function UserBubble({ text, learningSet }: UserBubbleProps) {
  const styles = useThemedStyles(createStyles);
  // The colour in here gives way to that of `userText`, which stands later in the style list; size
  // and line height remain.
  const words = useBubbleText();
  const { t } = useMobileCoreI18n();
  return (
    <View style={[styles.bubble, styles.user, useBubbleWidth()]}>
      <Heard>{t("core_you")}</Heard>
      <HighlightedText
        text={text}
        learningSet={learningSet}
        style={[words, styles.userText]}
        highlightStyle={styles.userWord}
      />
    </View>
  );
}

export function MentorAvatar({ source }: { source: ImageSourcePropType | null }) {
  return (
    <View aria-hidden>
      <PersonaAvatarImage source={source} style={portrait} />
    </View>
  );
}

/** Who answers in a chat. */
export interface Speaker {
  name: string;
  avatar: ImageSourcePropType | null;
}

interface TutorRowProps {
  tutor: Speaker;
  /** within the bubble */
  children: ReactNode;
  /** beside it */
  action?: ReactNode;
}

/**
 * The placeholder steps in for an `action` of undefined or null alone. A `false` from a condition
 * would get past `??` and draw nothing, and the room would be lost.
 */
export function TutorRow({ tutor, children, action }: TutorRowProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.tutorRow}>
      <MentorAvatar source={tutor.avatar} />
      <Heard>{tutor.name}</Heard>
      <View style={[styles.bubble, styles.tutor, useBubbleWidth()]}>{children}</View>
      {action ?? <View style={styles.noAction} />}
    </View>
  );
}

/**
 * Half the side as radius makes the square a circle: 36 / 2 = 18. It takes no colour from the
 * theme, so one object serves every render.
 */
const portrait = { width: PORTRAIT, height: PORTRAIT, borderRadius: PORTRAIT / 2 };

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bubble: { flexShrink: 1, paddingVertical: 11, paddingHorizontal: 15, borderRadius: 20 },
    user: { alignSelf: "flex-end", borderBottomRightRadius: 6, backgroundColor: colors.accentLight },
    tutor: { borderTopLeftRadius: 6, backgroundColor: colors.surface },
    tutorRow: { flexDirection: "row", alignItems: "flex-start", gap: 9 },
    // The room of the button that comes with the sound: the lines of a reply stay as they are then.
    noAction: { width: ICON_BUTTON_SIZE - spacing.sm },
    text: { fontSize: 16, lineHeight: 24, color: colors.textPrimary },
    largeText: { fontSize: 17, lineHeight: 26, color: colors.textPrimary },
    userText: { color: colors.homeHeroText },
    userWord: { fontWeight: "700", textDecorationLine: "underline" },
  });
