/*
 * Puts one stage of the test on screen: progress on top, the deck in the middle and the answer
 * buttons in the footer, all fed by `useVocabRound`. As words are recorded, `place` moves on;
 * after the last one `item` is undefined, and the card shows either a waiting text or an error
 * with a retry button. Scoring belongs to the parent, which receives the answers through `onDone`
 * and reports back through `isSubmitting` and `error`.
 */
import { StyleSheet, View } from "react-native";
import { TestError } from "@/features/levelTests/assessment/TestIntro";
import { TestProgress } from "@/features/levelTests/assessment/TestProgress";
import type { VocabAnswer, VocabAssessmentStage } from "@/features/levelTests/assessment/vocabTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { useVocabRound } from "./useVocabRound";
import { VocabAnswerBar } from "./VocabAnswerBar";
import { useCardWidth, WordCard, WordDeck } from "./WordDeck";

interface VocabRoundProps {
  /**
   * The hook keeps its answers for as long as this component is mounted, so every stage needs a
   * mount of its own, for example through a key.
   */
  stage: VocabAssessmentStage;
  isSubmitting: boolean;
  /**
   * Empty when nothing failed. It is shown only after the last word and while no submission is
   * running.
   */
  error: string;
  /**
   * Called when the last word is recorded and again with the same answers on each retry, so it has
   * to accept repeated calls.
   */
  onDone: (answers: VocabAnswer[]) => void;
}

/** One round of the vocabulary test. */
export function VocabRound({ stage, isSubmitting, error, onDone }: VocabRoundProps) {
  const { t } = useMobileCoreI18n();
  const round = useVocabRound(stage, onDone);
  const { item, place, lastAnswer } = round;
  const { isLow } = useDeviceClass();
  const cardWidth = useCardWidth();
  // With 10 items and all of them answered, `place` is 10 and `current` is 9: the counter reads 10
  // / 10 and the bar stands at 90 percent.
  const count = stage.items.length;
  // On the first word the index is -1, which gives undefined, so no card leaves the deck.
  const before = stage.items[place - 1];
  /** The last word stays the current one while the round is scored. */
  const current = Math.min(place, count - 1);

  return (
    <Screen
      column={cardWidth}
      contentStyle={styles.page}
      footer={
        <PageContainer inset maxWidth={cardWidth} style={styles.footer}>
          {item ? <VocabAnswerBar key={item.itemId} {...round} /> : null}
        </PageContainer>
      }
    >
      <TestProgress
        label={t("assessment_vocab_stage_hint", { stage: stage.stage, total: stage.totalStages })}
        counter={`${current + 1} / ${count}`}
        percent={(current / count) * 100}
        note={stage.stage === 2 && !isLow ? t("assessment_vocab_stage2_note") : undefined}
      />
      <WordDeck
        place={place}
        left={count - place}
        leaving={before && { word: before.word, wasKnown: lastAnswer?.known === true }}
      >
        {item ? (
          <WordCard item={item} revealed={round.revealed} onSpeak={round.speakWord} />
        ) : (
          <View style={styles.middle}>
            {error && !isSubmitting ? (
              <>
                <TestError text={error} />
                <AppButton title={t("core_retry")} onPress={round.retry} containerStyle={styles.retry} />
              </>
            ) : (
              <Text color="textSecondary">{t("assessment_submitting")}</Text>
            )}
          </View>
        )}
      </WordDeck>
    </Screen>
  );
}

/**
 * The footer's 60 is the minimum height of the answer buttons. It holds the room while the bar is
 * empty, so the deck above doesn't jump.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingTop: spacing.md },
  middle: { flex: 1, alignItems: "center", justifyContent: "center", gap: spacing.md, padding: spacing.lg },
  retry: { minWidth: 140 },
  footer: { minHeight: 60 + 2 * spacing.md, paddingVertical: spacing.md },
});
