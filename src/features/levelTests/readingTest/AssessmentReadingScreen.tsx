import { useNavigation } from "@react-navigation/native";
import { startReadingAssessment, submitReadingAssessment } from "@/features/levelTests/assessment/api";
import { bandLabel } from "@/features/levelTests/assessment/bands";
import { LevelPick } from "@/features/levelTests/assessment/LevelPick";
import { useAssessmentOverview } from "@/features/levelTests/assessment/queries";
import type { ReadingSubmission } from "@/features/levelTests/assessment/readingTypes";
import { StartButton, TestIntro } from "@/features/levelTests/assessment/TestIntro";
import { testedBand } from "@/features/levelTests/assessment/types";
import { useTest } from "@/features/levelTests/assessment/useTest";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { GapFill } from "./GapFill";
import { ReadingPassage } from "./ReadingPassage";
import { ReadingReport } from "./ReadingReport";

/** Texts with gaps, then a passage with questions, each against the clock. */
export function AssessmentReadingScreen() {
  const { t } = useMobileCoreI18n();
  const { goBack } = useNavigation();
  const { data: overview, isLoading } = useAssessmentOverview();
  const test = useTest("reading", startReadingAssessment);
  const { step, error, isStarting, isSubmitting, start, backToIntro } = test;

  const submit = (submission: ReadingSubmission) =>
    test.submit(
      (headers) => submitReadingAssessment(submission, headers),
      (failure) => {
        if (failure === "empty_response") backToIntro();
      },
    );

  if (step.at === "stage") {
    const { stage } = step;
    const { sessionId } = stage;
    const key = `${sessionId} ${stage.stage}`;
    const shared = { stage, isSubmitting, error };
    return stage.kind === "ctest" ? (
      <GapFill key={key} {...shared} onSubmit={(gapAnswers) => submit({ sessionId, gapAnswers })} />
    ) : (
      <ReadingPassage
        key={key}
        {...shared}
        onSubmit={(choiceAnswers, readingMs) => submit({ sessionId, choiceAnswers, readingMs })}
      />
    );
  }
  if (step.at === "report") {
    const { report, isPast } = step;
    return <ReadingReport report={report} isPast={isPast} onBack={isPast ? backToIntro : goBack} />;
  }
  const reading = testedBand(overview, "reading");
  const vocab = testedBand(overview, "vocab");
  return (
    <TestIntro
      kind="reading"
      title={t("assessment_reading_intro_title")}
      description={t("assessment_reading_intro_desc")}
      onView={test.openPast}
    >
      {isLoading ? (
        <Spinner />
      ) : reading || vocab ? (
        <>
          <Text size="sm" weight="medium" color="accentDark" lineFactor={1.45}>
            {reading
              ? t("assessment_reading_intro_retest", { band: bandLabel(reading) })
              : t("assessment_reading_intro_vocab_based", { band: bandLabel(vocab) })}
          </Text>
          <StartButton error={error} isStarting={isStarting} onPress={() => start()} />
        </>
      ) : (
        <LevelPick kind="reading" error={error} isStarting={isStarting} onPick={start} />
      )}
    </TestIntro>
  );
}
