/*
 * Runs a deck of expressions one card at a time: a prompt, then on request the answer with its
 * dialogue, and after the last card a closing pane. The position in the deck and whether the
 * answer is open are both held by the outer component. The smaller components only draw what they
 * are given and report presses back, and every move between cards goes through one function that
 * resets the answer and the scroll position together. Nothing is stored outside the component, so
 * leaving it and coming back starts the deck again.
 */
import Eye from "lucide-react-native/icons/eye";
import Film from "lucide-react-native/icons/film";
import Lightbulb from "lucide-react-native/icons/lightbulb";
import List from "lucide-react-native/icons/list";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import { useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { humanizeTitle } from "@/features/stories/shows/humanizeTitle";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { SpeakButton } from "@/features/words/wordDetail/SpeakButton";
import type { Reader } from "@/features/words/wordDetail/useReader";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useSideMargin } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";
import { FadeInView } from "@/ui/moving/FadeInView";
import type { SpeakingExpression, SpeakingShow } from "./api";
import { FreqBadge, highlight, Stars } from "./ExpressionMarks";
import { OtherPhrasings } from "./OtherPhrasings";
import { useLineReader } from "./useLineReader";

interface PracticeRecallProps {
  /**
   * May be null; the answer then names its source with a general text instead of the title.
   */
  show: SpeakingShow | null;
  /**
   * Practised in the order given. An empty array is allowed and leads straight to the closing
   * pane.
   */
  expressions: SpeakingExpression[];
  onBackToList: () => void;
}

/** Expressions as cards: the learner says each one by heart, looks whether it was right, and goes on. */
export function PracticeRecall({ show, expressions, onBackToList }: PracticeRecallProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin();
  // Taken once for the whole deck; the reader for a card is then picked by the expression's id
  // when its answer is open.
  const readerOf = useLineReader();
  // Both the number of cards finished and the index of the current one, so it runs from 0 up to
  // total. With three expressions, 0, 1 and 2 are cards and 3 lies past the end.
  const [done, setDone] = useState(0);
  // One flag for the whole deck, not one for each card. It has to be cleared on every move, or the
  // next card would open with its answer showing.
  const [isRevealed, setIsRevealed] = useState(false);
  const total = expressions.length;
  // Undefined once done equals total, and that is what switches to the closing pane. The division
  // for the progress bar therefore runs only when total is at least 1. With three expressions the
  // bar reads 0, 33 and 67 percent; the pane replaces it before it would reach 100.
  const expression = expressions[done];

  // The ScrollView stays mounted while the cards change inside it, so it would keep its old offset
  // unless told to scroll.
  const page = useRef<ScrollView>(null);

  /** The next card begins at its top. */
  function goTo(next: number) {
    // This and the reset below happen in one press handler, so React renders them together and the
    // next answer does not flash up. Restarting is the same move with 0.
    setDone(next);
    setIsRevealed(false);
    // Jumps without animation, because the content is being replaced at the same moment.
    page.current?.scrollTo({ y: 0, animated: false });
  }

  return (
    <ScrollView
      ref={page}
      contentContainerStyle={[
        styles.content,
        { paddingHorizontal: sideMargin, paddingBottom: bottom + spacing.lg },
      ]}
    >
      {expression ? (
        <>
          <View style={styles.progress}>
            <ProgressBar percent={Math.round((done / total) * 100)} trackColor="border" style={styles.bar} />
            <Text size="xs" color="textSecondary">
              {t("speaking_today_progress", { done, total })}
            </Text>
          </View>
          <View style={styles.card}>
            <Prompt expression={expression} />
            {isRevealed ? (
              <Answer
                expression={expression}
                show={show}
                reader={readerOf(expression.id)}
                onGrade={() => goTo(done + 1)}
              />
            ) : (
              <ShowAnswerButton onPress={() => setIsRevealed(true)} />
            )}
          </View>
        </>
      ) : (
        <DonePane total={total} onRestart={() => goTo(0)} onBackToList={onBackToList} />
      )}
    </ScrollView>
  );
}

/**
 * Stays in place when the answer opens beneath it, so the learner can compare the two. It takes
 * only the prompt and the marks out of the expression, which keeps the phrase and its line from
 * showing early. The stars are drawn for any rating here, unlike in the learning list.
 */
function Prompt({ expression: { prompt, star, count, high } }: { expression: SpeakingExpression }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <>
      <View style={styles.hint}>
        <Lightbulb size={16} color={colors.warning} />
        <Text size="sm" color="textSecondary" lineFactor={1.4} style={styles.growing}>
          {t("speaking_practice_hint")}
        </Text>
      </View>
      <Text weight="extrabold" style={styles.prompt}>
        {prompt}
      </Text>
      <View style={styles.marks}>
        <Stars n={star} size={14} colors={colors} />
        <FreqBadge count={count} high={high} label={t("speaking_high_freq")} colors={colors} />
      </View>
    </>
  );
}

/**
 * Gives way to the answer as soon as it is pressed, so it is there once for each card.
 */
function ShowAnswerButton({ onPress }: { onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <AppButton
      title={t("speaking_show_answer")}
      leftIcon={<Eye size={20} color={colors.textInverse} />}
      onPress={onPress}
      style={{ marginTop: spacing.sm }}
    />
  );
}

interface AnswerProps {
  expression: SpeakingExpression;
  show: SpeakingShow | null;
  reader: Reader;
  /**
   * Carries no value; the deck responds by moving to the next card.
   */
  onGrade: () => void;
}

/**
 * Mounted when the answer is revealed and unmounted on the move to the next card, where the show
 * button takes its place. Nothing in it carries over from one expression to another.
 */
function Answer({ expression, show, reader, onGrade }: AnswerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { id, en, line, speaker, prevLine, nextLine, alts } = expression;
  // Language props worked out from the current line and shared with the lines before and after it.
  const spoken = inLearningLanguage(line);
  // The speaker, when known, goes in front: speaker "Ann" and source "Bus" read "Ann · Bus", and
  // without a speaker it is just "Bus".
  const source = show ? humanizeTitle(show.title) : t("speaking_from_show");
  return (
    <FadeInView duration={240} style={styles.answer}>
      <Text size="xs" weight="semibold" color="textSecondary">
        {t("speaking_answer_label")}
      </Text>
      {prevLine ? (
        <Text {...spoken} size="sm" color="textTertiary" lineFactor={1.45}>{`… ${prevLine}`}</Text>
      ) : null}
      <View style={styles.spoken}>
        <Text {...spoken} accessibilityLiveRegion="polite" style={[styles.line, styles.growing]}>
          {highlight(line, en, styles.line)}
        </Text>
        <SpeakButton id={id} text={line} reader={reader} />
      </View>
      {nextLine ? (
        <Text {...spoken} size="sm" color="textTertiary" lineFactor={1.45}>{`${nextLine} …`}</Text>
      ) : null}
      <View style={styles.source}>
        <Film size={14} color={colors.textTertiary} />
        <Text size="xs" color="textTertiary" style={styles.growing}>
          {speaker ? `${speaker} · ${source}` : source}
        </Text>
      </View>
      <OtherPhrasings alts={alts} />
      <View style={styles.grades}>
        <AppButton
          title={t("speaking_missed")}
          subtitle={t("speaking_missed_sub")}
          variant="ghost"
          onPress={onGrade}
          style={styles.grade}
          containerStyle={styles.missed}
          textStyle={styles.missedText}
        />
        <AppButton
          title={t("speaking_got_it")}
          subtitle={t("speaking_got_it_sub")}
          onPress={onGrade}
          style={styles.grade}
          containerStyle={styles.gotIt}
        />
      </View>
    </FadeInView>
  );
}

interface DonePaneProps {
  /**
   * The size of the deck just finished, passed to the translation as its count. It is 0 when the
   * deck was empty.
   */
  total: number;
  onRestart: () => void;
  onBackToList: () => void;
}

/**
 * Offers two ways on. Restarting goes through the same expressions from the first card; going back
 * is left to the parent, which swaps this whole component for the list.
 */
function DonePane({ total, onRestart, onBackToList }: DonePaneProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <FadeInView style={[styles.card, styles.done]}>
      <OrvoMascot size={72} mood="warm" color={colors.accent} />
      <Text size="xl" weight="bold" align="center" accessibilityRole="header">
        {t("speaking_all_done_title")}
      </Text>
      <Text color="textSecondary" align="center" lineFactor={1.5}>
        {t("speaking_all_done_sub", { count: total })}
      </Text>
      <View style={[styles.grades, styles.ways]}>
        <AppButton
          title={t("speaking_restart")}
          leftIcon={<RotateCcw size={18} color={colors.textInverse} />}
          onPress={onRestart}
          style={styles.way}
        />
        <AppButton
          title={t("speaking_back_to_learn")}
          variant="secondary"
          leftIcon={<List size={18} color={colors.accent} />}
          onPress={onBackToList}
          style={styles.way}
        />
      </View>
    </FadeInView>
  );
}

/**
 * The grades row serves both the answer and the closing pane. Grade buttons use flex 1, which
 * starts them from zero width and shares the row equally. The closing pane's buttons only grow, so
 * they start from their own content width, and that is what lets the row wrap when two long titles
 * do not fit.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    content: { flexGrow: 1, gap: 14, paddingTop: spacing.md },
    growing: { flex: 1 },
    progress: { flexDirection: "row", alignItems: "center", gap: 12 },
    bar: { flex: 1 },
    card: {
      gap: 14,
      padding: 20,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    hint: { flexDirection: "row", alignItems: "center", gap: 8 },
    prompt: { fontSize: 26, lineHeight: 38 },
    marks: { flexDirection: "row", alignItems: "center", gap: 10 },
    answer: {
      gap: 10,
      paddingTop: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    spoken: { flexDirection: "row", alignItems: "flex-start", gap: 12 },
    line: { fontSize: 20, lineHeight: 30, fontWeight: typography.fontWeight.semibold },
    source: { flexDirection: "row", alignItems: "center", gap: 6 },
    grades: { alignSelf: "stretch", flexDirection: "row", gap: 12, marginTop: spacing.sm },
    grade: { flex: 1 },
    // One below the other where they do not fit.
    ways: { flexWrap: "wrap" },
    way: { flexGrow: 1 },
    missed: { borderWidth: 1, borderColor: colors.border },
    gotIt: { borderWidth: 1, borderColor: colors.accent },
    missedText: { color: colors.textPrimary },
    done: { alignItems: "center" },
  });
