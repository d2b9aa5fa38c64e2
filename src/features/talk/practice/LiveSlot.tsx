/*
 * Renders the turn still being exchanged: the learner's words so far, then the tutor's reply or
 * typing dots while it is awaited. Everything comes from the session handle, which also supplies
 * the audio progress functions for the streaming text and receives the interrupt.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { StreamingTextInner } from "@/features/talk/chatText/StreamingTextInner";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { type Speaker, TutorRow, UserBubble, useBubbleText } from "./Bubbles";
import { isReplyInProgress } from "./replyInProgress";
import { TypingDots } from "./TypingDots";

interface LiveSlotProps {
  session: PracticeSessionHandle;
  tutor: Speaker;
  learningSet: ReadonlySet<string>;
}

/** The exchange under way. */
export function LiveSlot({ session, tutor, learningSet }: LiveSlotProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const style = useBubbleText();
  const { currentUserText, currentAiText, isAwaitingAiResponse } = session;
  // The dock uses the same test to disable sending text, so while the tap to interrupt is offered
  // here, the send button there is off.
  const canInterrupt = isReplyInProgress(session);
  // Reply text wins over the waiting flag, so the dots give way as soon as the first characters
  // arrive, even if isAwaitingAiResponse is still true. With no text and nothing awaited the slot
  // is an empty view. When the reply can no longer be interrupted, the pressable is disabled
  // rather than swapped for another element, so the streaming text inside stays mounted.
  return (
    <View style={styles.slot}>
      {currentUserText ? <UserBubble text={currentUserText} learningSet={learningSet} /> : null}
      {currentAiText ? (
        <TutorRow tutor={tutor}>
          <AnalyticsPressable
            accessibilityRole={canInterrupt ? "button" : undefined}
            disabled={!canInterrupt}
            hitSlop={{ top: 11, bottom: 11, left: 15, right: 15 }}
            onPress={() => session.interruptResponse()}
          >
            <StreamingTextInner
              text={currentAiText}
              getAudioPlayedMs={session.getAudioPlayedMs}
              getAudioCeilChars={session.getAudioCeilChars}
              style={style}
            />
            {canInterrupt ? (
              <Text size="xs" color="textSecondary" style={styles.hint}>
                {t("core_voice_tap_to_interrupt")}
              </Text>
            ) : null}
          </AnalyticsPressable>
        </TutorRow>
      ) : isAwaitingAiResponse ? (
        <TutorRow tutor={tutor}>
          <TypingDots color={colors.accent} style={styles.dots} />
        </TutorRow>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { gap: 12 },
  hint: { marginTop: 6 },
  dots: { height: 24 },
});
