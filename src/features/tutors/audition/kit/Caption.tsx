/*
 * Shows one of three things by phase: a loading message, an error with a way to retry, or the
 * words of a line coloured by how far it has been said. The phase and the word index come from
 * outside and nothing is kept here, so the caption is as current as its last props.
 */
import { View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { AuditionPhase } from "@/features/tutors/audition/auditionRules";
import type { ShowcaseClip } from "@/features/tutors/audition/clips";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { TutorStagePalette } from "./palette";
import type { TutorStageStyles } from "./stageStyles";

/** As `wordIndex`: everything has been said. */
export const ALL_SAID = Number.MAX_SAFE_INTEGER;

export interface CaptionProps {
  phase: AuditionPhase;
  palette: TutorStagePalette;
  styles: TutorStageStyles;
  words: ShowcaseClip["words"];
  /** of the word that is being said */
  wordIndex: number;
  loadingText: string;
  errorText: string;
  /**
   * The button to retry needs both this text and onRetry; if either is absent, the error stands
   * alone.
   */
  retryText?: string;
  translation?: string;
  /**
   * Shown with onSwap, and not before the phase is "ended".
   */
  swapText?: string;
  onRetry?: () => void;
  onSwap?: () => void;
}

/** What a tutor says, lit word by word; or why nothing is heard. */
export function Caption({
  phase,
  palette,
  styles,
  words,
  wordIndex,
  loadingText,
  errorText,
  retryText,
  translation,
  swapText,
  onRetry,
  onSwap,
}: CaptionProps) {
  if (phase === "loading") return <Text style={styles.captionMessage}>{loadingText}</Text>;
  if (phase === "error") {
    return (
      <View style={styles.caption}>
        <Text role="alert" style={[styles.captionMessage, { color: palette.tx }]}>
          {errorText}
        </Text>
        {onRetry && retryText ? <CaptionPill styles={styles} text={retryText} onPress={onRetry} /> : null}
      </View>
    );
  }
  // With wordIndex 1 of three words, the first is done, the second current and the third pending.
  // At -1 all are pending; with ALL_SAID all are done and none is current.
  const colorOf = (index: number) => {
    if (index === wordIndex) return palette.captionCurrent;
    return index < wordIndex ? palette.captionDone : palette.captionPending;
  };
  // Applied to the current word alone, and only if the palette has a colour for it.
  const glow = { textShadowColor: palette.captionGlow, textShadowRadius: 14 };
  // The words are nested in one text, so they wrap like a sentence; each but the first brings its
  // own space.
  return (
    <View style={styles.caption}>
      <Text style={styles.captionWords}>
        {words.map(({ text }, index) => (
          <Text
            // biome-ignore lint/suspicious/noArrayIndexKey: a line never changes its words.
            key={index}
            weight="medium"
            style={[
              { color: colorOf(index), fontSize: 18, lineHeight: 25 },
              index === wordIndex && palette.captionGlow && glow,
            ]}
          >
            {index > 0 ? ` ${text}` : text}
          </Text>
        ))}
      </Text>
      {translation ? <Text style={styles.translation}>{translation}</Text> : null}
      {phase === "ended" && onSwap && swapText ? (
        <CaptionPill styles={styles} text={swapText} onPress={onSwap} />
      ) : null}
    </View>
  );
}

/**
 * The small button under a caption, used for both retry and swap.
 */
function CaptionPill({
  styles,
  text,
  onPress,
}: {
  styles: TutorStageStyles;
  text: string;
  onPress: () => void;
}) {
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={text}
      hitSlop={6}
      onPress={onPress}
      style={dimsWhenPressed(styles.pill)}
    >
      <ControlText style={styles.pillText}>{text}</ControlText>
    </AnalyticsPressable>
  );
}
