/*
 * Draws the current word card on a small stack, with the previous card flying off and the edges of
 * coming cards showing below. `WordDeck` runs the stack and its motion by remounting cards when
 * `place` changes, while `WordCard` fills the top card with the word and, after the answer, its
 * sound and meaning. The leaving card is built from the same `Word` and an equal spacer, so the
 * old word starts to move from exactly where it stood. In a low window the column turns into two
 * halves side by side.
 */
import Volume2 from "lucide-react-native/icons/volume-2";
import { type ReactNode, useEffect } from "react";
import { Animated, ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { PeepingOrvo } from "@/features/levelTests/assessment/PeepingOrvo";
import type { VocabAssessmentStage, VocabReveal } from "@/features/levelTests/assessment/vocabTypes";
import { fittingSize } from "@/features/words/fittingSize";
import { PhoneticDisplay } from "@/features/words/PhoneticDisplay";
import { WordDefinition } from "@/features/words/WordDefinition";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, SCREEN_PADDING_H, spacing, typography } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { FadeInView } from "@/ui/moving/FadeInView";

interface WordDeckProps {
  /** of the card on top */
  place: number;
  /** with the one on top */
  left: number;
  /** The card before goes to its side: to the right when the word was known. */
  leaving?: { word: string; wasKnown: boolean };
  /**
   * Content of the top card. It is remounted with each new `place`, so state inside it doesn't
   * survive from one word to the next.
   */
  children: ReactNode;
}

/**
 * Shared by the rising and the leaving card, so both motions end together.
 */
const DECK_MS = 200;
/**
 * Used in the card style and again in `Word` to work out the room for the text; the two must stay
 * equal.
 */
const CARD_PADDING = 20;
const CARD_WIDTH = 480;
/** In a low window the meaning stands beside the word. */
const LOW_CARD_WIDTH = 720;

/**
 * The screen column, the footer and the text size in `Word` all take their width from here, so
 * they agree on how wide a card is.
 */
export const useCardWidth = () => (useDeviceClass().isLow ? LOW_CARD_WIDTH : CARD_WIDTH);

/** A card, with those still to come peeking out below it. */
export function WordDeck({ place, left, leaving, children }: WordDeckProps) {
  // The dark shades add an alpha pair to `colors.surface`, about 65 and 40 percent, which requires
  // that colour to be a six-digit hex value.
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  // What lies deeper is nearer to the background.
  const [second, third] = isDark
    ? [`${colors.surface}A6`, `${colors.surface}66`]
    : [colors.gray200, colors.gray300];
  // `left` includes the top card: 3 or more shows two edges, 2 shows one and 1 shows none. Order
  // is depth here, so the edges come first and the leaving card last, above the new one. The keys
  // contain `place`, so each step mounts fresh cards and starts their animations again.
  return (
    <View style={styles.space}>
      <View style={styles.deck}>
        {left > 2 ? <View style={[styles.below, styles.lowest, { backgroundColor: third }]} /> : null}
        {left > 1 ? <View style={[styles.below, { backgroundColor: second }]} /> : null}
        <Rising key={place}>{children}</Rising>
        {leaving ? <Leaving key={`leaving ${place}`} {...leaving} /> : null}
      </View>
    </View>
  );
}

/**
 * The new card starts 8 points low and settles at 0. With reduced motion it starts where it ends,
 * so the same animation runs without visible movement.
 */
function Rising({ children }: { children: ReactNode }) {
  const styles = useThemedStyles(createStyles);
  const { isLow } = useDeviceClass();
  const reduceMotion = useReduceMotion();
  const translateY = useAnimatedValue(reduceMotion ? 0 : 8);
  useEffect(() => {
    timing(translateY, { toValue: 0, duration: DECK_MS, easing: easeOut }).start();
  }, [translateY]);
  return (
    <Animated.View style={[styles.card, isLow && styles.low, { transform: [{ translateY }] }]}>
      {children}
    </Animated.View>
  );
}

/**
 * A copy of the previous card for the length of its exit. It shows the word alone, without sound
 * or meaning.
 */
function Leaving({ word, wasKnown }: { word: string; wasKnown: boolean }) {
  const styles = useThemedStyles(createStyles);
  const { isLow } = useDeviceClass();
  const reduceMotion = useReduceMotion();
  const gone = useAnimatedValue(0);
  useEffect(() => {
    timing(gone, { toValue: 1, duration: DECK_MS, easing: easeIn }).start();
  }, [gone]);
  // A known word goes right and an unknown one left. When `gone` is 0.5, a known card is 210
  // points to the right at half opacity. With reduced motion the distance is 0 and the card only
  // fades.
  const way = reduceMotion ? 0 : wasKnown ? 420 : -420;
  const translateX = gone.interpolate({ inputRange: [0, 1], outputRange: [0, way] });
  const opacity = gone.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  // The copy lies over the new card, so it is hidden from screen readers and lets touches through.
  // The empty view takes the room of the meaning, without which the word would sit elsewhere than
  // on the card it replaces.
  return (
    <Animated.View
      aria-hidden
      style={[styles.card, isLow && styles.low, styles.leaving, { opacity, transform: [{ translateX }] }]}
    >
      <Word word={word} />
      <View style={isLow ? styles.half : styles.told} />
    </Animated.View>
  );
}

interface WordCardProps {
  item: VocabAssessmentStage["items"][number];
  /**
   * Undefined before the answer; without `meaning` while it is loading; with both once it has
   * arrived.
   */
  revealed?: { saidKnown: boolean; meaning?: VocabReveal };
  onSpeak: () => void;
}

/** The word keeps its place; what is told of it appears where room was kept. */
export function WordCard({ item, revealed, onSpeak }: WordCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isLow } = useDeviceClass();
  const meaning = revealed?.meaning;
  // Both blocks are direct children of the card, so their flex values divide its column or, in a
  // low window, its row. The live area stays mounted while empty: it keeps the room free, and the
  // meaning appears inside an area that already exists. The sound button needs a phonetic text and
  // a real word.
  return (
    <>
      <Word word={item.word}>
        {meaning?.phonetic && !meaning.isPseudo ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("assessment_reveal_play")}
            hitSlop={4}
            onPress={onSpeak}
            style={dimsWhenPressed(styles.sound)}
          >
            <Volume2 size={18} color={colors.accentDark} />
            <PhoneticDisplay phonetics={meaning.phonetic} />
          </AnalyticsPressable>
        ) : null}
      </Word>
      <LiveView style={isLow ? styles.half : styles.told}>
        {revealed && !meaning ? (
          <View style={[styles.box, styles.meaning]}>
            <Text size="sm" color="textSecondary" align="center">
              {t("assessment_reveal_loading")}
            </Text>
          </View>
        ) : null}
        {meaning ? (
          <FadeInView duration={150} offsetY={0} style={styles.shrinking}>
            {meaning.isPseudo ? (
              <MadeUp isCaught={revealed?.saidKnown === true} />
            ) : (
              <Meaning definition={meaning.definition} />
            )}
          </FadeInView>
        ) : null}
      </LiveView>
    </>
  );
}

/**
 * The row for the sound button is there even without children, so the word doesn't move when the
 * button appears. Outside a low window the parts are returned without a wrapper, because the
 * spacer above them has to flex within the card itself.
 */
function Word({ word, children }: { word: string; children?: ReactNode }) {
  const styles = useThemedStyles(createStyles);
  const { width, fontScale } = useWindowSize();
  const { isLow } = useDeviceClass();
  // The window or the card width sets the limit, whichever is smaller, less the padding on both
  // sides. In a wide window that is 480 - 40 = 440, or 720 - 40 = 680 for a low one, of which the
  // word gets half.
  const inside = Math.min(width - 2 * SCREEN_PADDING_H, useCardWidth()) - 2 * CARD_PADDING;
  // The system enlarges text by `fontScale`, so the room shrinks by the same factor before a size
  // is chosen: 440 at a scale of 1.25 counts as 352.
  const room = (isLow ? inside / 2 : inside) / fontScale;
  const parts = (
    <>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        accessibilityRole="header"
        style={[styles.word, { fontSize: fittingSize(word, 40, room) }]}
      >
        {word}
      </Text>
      <View style={styles.phonetic}>{children}</View>
    </>
  );
  if (isLow) return <View style={styles.half}>{parts}</View>;
  return (
    <>
      <View style={styles.above} />
      {parts}
    </>
  );
}

/**
 * A long definition scrolls within a limited height instead of stretching the card, and an empty
 * one is replaced by a sentence saying that it is missing.
 */
function Meaning({ definition }: { definition: string }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.box, styles.meaning]}>
      <Text size="xs" weight="semibold" color="textSecondary" align="center">
        {t("assessment_reveal_meaning_label")}
      </Text>
      {definition ? (
        <ScrollView style={styles.lines}>
          <WordDefinition definition={definition} centered emphasis large />
        </ScrollView>
      ) : (
        <Text color="textSecondary" align="center">
          {t("assessment_reveal_missing")}
        </Text>
      )}
    </View>
  );
}

/** The examiner looks at it through his glass. */
function MadeUp({ isCaught }: { isCaught: boolean }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // The figure is left out in a low window, which leaves the height to the verdict.
  const { isLow } = useDeviceClass();
  // `isCaught` means that the learner claimed to know a made-up word. Below, the verdict breaks
  // after its first listed punctuation mark that has text behind it: "Caught! Not a word." becomes
  // "Caught!" and "Not a word." on two lines. The closing mark stays as it is, since nothing
  // follows it.
  const verdict = t(isCaught ? "assessment_reveal_pseudo_caught" : "assessment_reveal_pseudo_passed");
  return (
    <>
      {isLow ? null : <PeepingOrvo size={104} style={styles.orvo} />}
      <View style={[styles.box, styles.warning]}>
        <Text weight="semibold" color="warningText" align="center" lineFactor={1.5}>
          {verdict.replace(/([.。！!，])\s*(?=\S)/u, "$1\n")}
        </Text>
      </View>
    </>
  );
}

/**
 * `below` reaches 8 points under the deck and `lowest`, applied after it, 16; the bottom padding
 * of `space` is just enough for that. The fixed height of `phonetic` and the flex basis of `told`
 * hold room for content that comes only after the answer.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    space: { flex: 1, justifyContent: "center", paddingBottom: 16 },
    deck: { flexShrink: 1, height: 440 },
    card: {
      flex: 1,
      padding: CARD_PADDING,
      borderRadius: radius.xl,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    low: { flexDirection: "row", alignItems: "center", gap: spacing.md, paddingVertical: 12 },
    half: { flex: 1, maxHeight: "100%", justifyContent: "center" },
    leaving: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
    below: {
      position: "absolute",
      bottom: -8,
      left: 16,
      right: 16,
      height: 80,
      borderRadius: radius.xl,
    },
    lowest: { bottom: -16, left: 32, right: 32 },
    above: { flexGrow: 1, flexShrink: 1, flexBasis: 0, maxHeight: 104 },
    word: {
      lineHeight: 52,
      fontWeight: typography.fontWeight.extrabold,
      textAlign: "center",
    },
    phonetic: { height: 52, alignItems: "center", justifyContent: "center" },
    sound: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      minHeight: 40,
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    told: { flexGrow: 1, flexShrink: 1, flexBasis: 160, justifyContent: "flex-end" },
    box: { gap: 6, padding: spacing.md, borderRadius: radius.lg },
    // In a low window the meaning scrolls in whatever room the word leaves.
    shrinking: { flexShrink: 1 },
    meaning: { flexShrink: 1, backgroundColor: colors.surfaceSunken },
    lines: { maxHeight: 120, flexGrow: 0, flexShrink: 1 },
    warning: { backgroundColor: colors.warningSubtle },
    orvo: { alignSelf: "center" },
  });
