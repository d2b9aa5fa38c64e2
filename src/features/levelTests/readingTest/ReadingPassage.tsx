/*
 * Runs the passage part in two phases that share one countdown: first the learner reads, then the
 * questions appear and the countdown starts again with a budget for answering. `readingMs` is the
 * switch between them: undefined while reading, and the measured reading time from then on. Either
 * phase ends by its button or when its time is up, and both ways go through the same functions.
 * The answers are kept here and handed to `onSubmit` together with the reading time.
 */
import { useRef, useState } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { ChoiceQuestion } from "@/features/levelTests/assessment/ChoiceQuestion";
import { passageAnswerBudget, passageReadBudget } from "@/features/levelTests/assessment/readingTime";
import type { ReadingAssessmentStage } from "@/features/levelTests/assessment/readingTypes";
import { TestError } from "@/features/levelTests/assessment/TestIntro";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { PartScreen } from "./PartScreen";
import { useCountdown } from "./useCountdown";

interface ReadingPassageProps {
  stage: ReadingAssessmentStage;
  isSubmitting: boolean;
  error: string;
  /**
   * `choiceAnswers` has one entry for each question, in their order; -1 marks a question that was
   * still open when the time ran out.
   */
  onSubmit: (choiceAnswers: number[], readingMs: number) => void;
}

/** A passage that is read first; the questions come later, and it stays beside them. */
export function ReadingPassage({ stage, isSubmitting, error, onSubmit }: ReadingPassageProps) {
  const { t } = useMobileCoreI18n();
  const { passageText, questions } = stage;
  const page = useRef<ScrollView>(null);
  /** The questions came into sight once, wherever the learner was when the time to read was up. */
  const isShown = useRef(false);
  // One place for each question, with -1 for no answer yet, since 0 is already the first option.
  const [choices, setChoices] = useState(() => questions.map(() => -1));
  // The initializer runs on the first render only, so this stays the moment the passage appeared.
  const [begun] = useState(() => Date.now());
  /** Undefined while the learner still reads. */
  const [readingMs, setReadingMs] = useState<number>();
  // One callback serves both phases: at the end of the reading budget it opens the questions, and
  // at the end of the answering budget it hands in what has been chosen.
  const countdown = useCountdown(passageReadBudget(passageText), () =>
    readingMs === undefined ? startQuestions() : submit(),
  );
  const answered = choices.filter((choice) => choice >= 0).length;

  // Called by the button or by the countdown's end. In the second case the hook has just set its
  // count to undefined, and the later `restart` wins. The clock of the device may be set back
  // meanwhile, so a negative difference becomes 0.
  function startQuestions() {
    setReadingMs(Math.max(0, Date.now() - begun));
    countdown.restart(passageAnswerBudget(questions.length));
  }

  // The countdown stops first, or it could run out during the request and hand the answers in a
  // second time. Both callers come after `readingMs` is set, so the 0 only satisfies the type.
  function submit() {
    countdown.stop();
    onSubmit(choices, readingMs ?? 0);
  }

  return (
    <PartScreen
      title={t("assessment_reading_stage_passage")}
      left={countdown.left}
      progress={readingMs === undefined ? undefined : `${answered} / ${questions.length}`}
      scroll={{ ref: page }}
      reading={
        <AppCard style={styles.card}>
          <Text style={styles.passage}>{passageText}</Text>
        </AppCard>
      }
    >
      {readingMs === undefined ? (
        <>
          <Text size="sm" color="textSecondary" align="center" lineFactor={1.45}>
            {t("assessment_reading_read_first_hint")}
          </Text>
          <AppButton title={t("assessment_reading_start_questions")} onPress={startQuestions} />
        </>
      ) : (
        <View
          onLayout={({ nativeEvent: { layout } }) => {
            // In one column the passage stands above the questions, so `y` skips past it. Later
            // layouts, for instance when the height changes, must not pull the learner back up,
            // hence the flag.
            if (!isShown.current) page.current?.scrollTo({ y: layout.y });
            isShown.current = true;
          }}
          style={styles.questions}
        >
          <Text size="sm" color="textSecondary" lineFactor={1.45}>
            {t("assessment_reading_questions_hint")}
          </Text>
          {questions.map(({ q, options }, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: an answer stands at the place of its question
            <AppCard key={place} style={styles.card}>
              <ChoiceQuestion
                question={`${place + 1}. ${q}`}
                options={options}
                chosen={choices[place] ?? -1}
                disabled={isSubmitting}
                onChoose={(option) =>
                  setChoices(choices.map((choice, at) => (at === place ? option : choice)))
                }
              />
            </AppCard>
          ))}
          <TestError text={error} />
          <AppButton
            title={t("assessment_reading_finish")}
            disabled={answered < questions.length}
            loading={isSubmitting}
            onPress={submit}
          />
        </View>
      )}
    </PartScreen>
  );
}

const styles = StyleSheet.create({
  questions: { gap: spacing.md },
  card: { padding: 20 },
  passage: { fontSize: 17, lineHeight: 28 },
});
