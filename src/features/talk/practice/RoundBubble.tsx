/*
 * Shows one round of the conversation: the learner's words, then the tutor's reply or a tip from
 * the system. A reply is either a greeting that is typed out or finished text whose words can be
 * pressed, and it gets a replay button if the round carries audio. Playback lives with the caller,
 * which passes in the keys of the playing and the loading round; the button compares them with its
 * own. Rounds with a tip also log their measured sizes.
 */
import Square from "lucide-react-native/icons/square";
import Volume2 from "lucide-react-native/icons/volume-2";
import { memo } from "react";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { logVoiceDebug } from "@/audio/voiceLog";
import { HighlightedText } from "@/features/talk/chatText/HighlightedText";
import { inParagraphs } from "@/features/talk/chatText/replyParagraphs";
import { StreamingTextInner } from "@/features/talk/chatText/StreamingTextInner";
import type { Round } from "@/features/talk/conversation/round";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Spinner } from "@/ui/controls/Spinner";
import { type Speaker, TutorRow, UserBubble, useBubbleText } from "./Bubbles";
import { SystemTipMessage } from "./ChatMarks";
import { getRoundPlaybackKey, getRoundStableKey } from "./roundKeys";
import { GREETING_CPS } from "./useGreetingReveal";

export type ReplayRound = (round: Round) => void;

/**
 * One source of audio is enough. Empty strings and an empty list of frames count as none, and then
 * no replay button appears.
 */
export const hasAudio = ({ audioBase64, audioUrl, audioFrames }: Round): boolean =>
  Boolean(audioBase64 || audioUrl || audioFrames?.length);

/**
 * RoundBubble is memoized and compares these props by identity. A new callback or set on each
 * render of the parent would render each bubble again, and a round changed in place would not show
 * its new text.
 */
interface RoundBubbleProps {
  round: Round;
  tutor: Speaker;
  learningSet: ReadonlySet<string>;
  cooldownTip: string;
  playingRoundKey?: string;
  loadingRoundKey?: string;
  onReplay: ReplayRound;
  onWordPress: (word: string, context: string) => void;
  /** Its first words appear one by one. */
  revealsGreeting: boolean;
  /**
   * Called by the copy of the greeting that is typed out, not by the unseen one that holds its
   * place.
   */
  onGreetingComplete: () => void;
}

/** What the learner said, and what the tutor replied. */
export const RoundBubble = memo(function RoundBubble({
  round,
  tutor,
  learningSet,
  cooldownTip,
  ...reply
}: RoundBubbleProps) {
  // A tip takes the place of the reply: with systemTip set, aiText is not shown even if there is
  // some. The tip's wording is cooldownTip, not anything from the round.
  const { userText, aiText, systemTip } = round;
  return (
    <View style={styles.round} onLayout={systemTip ? (event) => logTipRound(round, event) : undefined}>
      {userText ? <UserBubble text={userText} learningSet={learningSet} /> : null}
      {systemTip ? (
        <SystemTipMessage text={cooldownTip} onLayout={(event) => logTipRow(round, event)} />
      ) : aiText ? (
        <TutorRow
          tutor={tutor}
          action={hasAudio(round) ? <ReplayButton round={round} {...reply} /> : undefined}
        >
          <Reply round={round} learningSet={learningSet} {...reply} />
        </TutorRow>
      ) : null}
    </View>
  );
});

type ReplyProps = Pick<
  RoundBubbleProps,
  "round" | "learningSet" | "onWordPress" | "revealsGreeting" | "onGreetingComplete"
>;

function Reply({ round, learningSet, onWordPress, revealsGreeting, onGreetingComplete }: ReplyProps) {
  const { colors } = useTheme();
  const style = useBubbleText();
  const { aiText } = round;
  // The text is laid out twice. The unseen copy is complete at once and gives the bubble its final
  // size, while the second lies over it and is typed out. Both need the same style, or their lines
  // would break at different places. The unseen one is hidden from screen readers, which would
  // otherwise find the text twice.
  if (revealsGreeting) {
    return (
      <View>
        {/* The bubble has its size from the start, and nothing about it moves. */}
        <View aria-hidden style={styles.unseen}>
          <StreamingTextInner immediate text={aiText} style={style} />
        </View>
        <View style={StyleSheet.absoluteFill}>
          <StreamingTextInner
            text={aiText}
            charsPerSecond={GREETING_CPS}
            onComplete={onGreetingComplete}
            style={style}
          />
        </View>
      </View>
    );
  }
  // The paragraphs are for the eye only: a pressed word is reported with aiText as the round holds
  // it.
  return (
    <HighlightedText
      // As it stood there while it was spoken.
      text={inParagraphs(aiText)}
      learningSet={learningSet}
      style={style}
      highlightStyle={{ fontWeight: "600", color: colors.accentDark }}
      onWordPress={(word) => onWordPress(word, aiText)}
    />
  );
}

type ReplayButtonProps = Pick<RoundBubbleProps, "round" | "playingRoundKey" | "loadingRoundKey" | "onReplay">;

function ReplayButton({ round, playingRoundKey, loadingRoundKey, onReplay }: ReplayButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const key = getRoundPlaybackKey(round);
  // Both can be false, as for a round that is not being played. Should both be true, the spinner
  // wins over the stop icon, while the label still follows isPlaying.
  const [isPlaying, isLoading] = [key === playingRoundKey, key === loadingRoundKey];
  return (
    <IconTouchTarget
      accessibilityLabel={t(isPlaying ? "core_voice_stop_speaking" : "voice_pro_preview_again")}
      accessibilityState={{ busy: isLoading }}
      onPress={() => onReplay(round)}
      style={styles.replay}
    >
      {isLoading ? (
        <Spinner />
      ) : isPlaying ? (
        <Square size={16} color={colors.accentDark} fill={colors.accentDark} />
      ) : (
        <Volume2 size={20} color={colors.textSecondary} />
      )}
    </IconTouchTarget>
  );
}

/**
 * Logs whether there are texts, not what they say. The missing localId becomes an empty string, so
 * the entry has the same fields each time.
 */
function logTipRound(round: Round, { nativeEvent: { layout } }: LayoutChangeEvent) {
  const { systemTip, localId = "", userText, aiText } = round;
  logVoiceDebug("practice_round_layout", {
    stableKey: getRoundStableKey(round),
    systemTip,
    localId,
    hasUserText: userText !== "",
    hasAiText: aiText !== "",
    layoutWidth: Math.round(layout.width),
    layoutHeight: Math.round(layout.height),
  });
}

/**
 * Measures the tip alone, where logTipRound measures the whole round. The shared stableKey lets
 * the two entries be matched.
 */
function logTipRow(round: Round, { nativeEvent: { layout } }: LayoutChangeEvent) {
  logVoiceDebug("practice_systemtip_row_layout", {
    stableKey: getRoundStableKey(round),
    systemTip: round.systemTip,
    rowWidth: Math.round(layout.width),
    rowHeight: Math.round(layout.height),
  });
}

/**
 * Opacity hides the unseen copy but leaves it in the layout; taking it out with display would cost
 * the bubble its size.
 */
const styles = StyleSheet.create({
  round: { gap: 12 },
  unseen: { opacity: 0 },
  // At the foot of the bubble, close to it.
  replay: { alignSelf: "flex-end", marginLeft: -spacing.sm, marginBottom: -6 },
});
