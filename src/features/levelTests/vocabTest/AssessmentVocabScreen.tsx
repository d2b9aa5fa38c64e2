/*
 * Shows the vocabulary test as one of four views, chosen by the step of useTest: a round of words,
 * a new report, a past report or the introduction. Starting, submitting and opening a past report
 * all go through that hook, and the screen keeps no state itself. A new report offers a way onward
 * and a confirm card; a past one is only there to read and leads back to the introduction.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { StyleSheet } from "react-native";
import { startVocabAssessment, submitVocabAssessment } from "@/features/levelTests/assessment/api";
import { InfoLine } from "@/features/levelTests/assessment/InfoLine";
import { useAssessmentOverview } from "@/features/levelTests/assessment/queries";
import { ReportActions } from "@/features/levelTests/assessment/ReportActions";
import { StartButton, TestIntro } from "@/features/levelTests/assessment/TestIntro";
import { useTest } from "@/features/levelTests/assessment/useTest";
import type { VocabAssessmentReport } from "@/features/levelTests/assessment/vocabTypes";
import { formatMoment } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Screen } from "@/ui/Screen";
import { VocabConfirmCard } from "./VocabConfirmCard";
import { VocabReportCard } from "./VocabReportCard";
import { VocabRound } from "./VocabRound";
import { WordChips } from "./WordChips";

/** Words that one knows or does not, a few of which do not exist. */
export function AssessmentVocabScreen() {
  const { t } = useMobileCoreI18n();
  const { data: overview } = useAssessmentOverview();
  const test = useTest("vocab", startVocabAssessment);
  const { step, error } = test;

  if (step.at === "stage") {
    const { sessionId, stage } = step.stage;
    // The key joins session and stage, so each new stage mounts a fresh VocabRound and nothing of
    // the last one's state is carried over. The headers come from test.submit and are passed
    // through to the request.
    return (
      <VocabRound
        key={`${sessionId} ${stage}`}
        stage={step.stage}
        isSubmitting={test.isSubmitting}
        error={error}
        onDone={(answers) => test.submit((headers) => submitVocabAssessment(sessionId, answers, headers))}
      />
    );
  }
  if (step.at === "report") {
    // The ways back differ: a past report returns to the introduction through the hook, a new one
    // leaves the screen by navigation.
    return step.isPast ? (
      <PastReport report={step.report} onBack={test.backToIntro} />
    ) : (
      <NewReport report={step.report} />
    );
  }
  // Without a retry time the parse gives NaN, and no comparison with NaN is true, so no warning is
  // shown. A time in the future only adds the warning; the start button stays in place.
  const isRecent = Date.parse(overview?.cooldowns.vocab?.retryAt ?? "") > Date.now();
  return (
    <TestIntro
      kind="vocab"
      title={t("assessment_vocab_intro_title")}
      description={t("assessment_vocab_intro_desc")}
      meta={t("assessment_vocab_meta")}
      onView={test.openPast}
    >
      {isRecent ? <InfoLine isWarning text={t("assessment_retest_soft_warn")} /> : null}
      <StartButton error={error} isStarting={test.isStarting} onPress={() => test.start()} />
    </TestIntro>
  );
}

function NewReport({ report }: { report: VocabAssessmentReport }) {
  const { t } = useMobileCoreI18n();
  const { goBack, navigate } = useNavigation();
  const { params } = useRoute<RouteProp<RootRoutes, "AssessmentVocab">>();
  // Whoever came from the guide goes back to it, everybody else on to the wordbook; params may be
  // missing, which counts as the second.
  const onward =
    params?.from === "guide"
      ? { title: t("guide_back_to_guide"), onPress: goBack }
      : { title: t("assessment_go_wordbook"), onPress: () => navigate("Wordbook") };
  return (
    <Screen scroll column contentStyle={styles.page}>
      <VocabReportCard report={report} isPast={false} />
      <VocabConfirmCard report={report} />
      <ReportActions onBack={goBack} onward={onward} />
    </Screen>
  );
}

/** A report of the history, which changes nothing any more. */
function PastReport({ report, onBack }: { report: VocabAssessmentReport; onBack: () => void }) {
  const { t } = useMobileCoreI18n();
  const { knownWords, learningWords, completedAt } = report;
  // Puts the count behind the title, so three words give "title（3）".
  const titleOf = (title: string, words: string[]) => `${title}（${words.length}）`;
  // The date is left out when its text is empty, and the dot with it. The card of words appears if
  // either list has one, and then shows both titles, even one with a count of 0.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <VocabReportCard report={report} isPast />
      <AppCard>
        <InfoLine
          text={[t("assessment_history_readonly_note"), formatMoment(completedAt)]
            .filter(Boolean)
            .join(" · ")}
        />
      </AppCard>
      {knownWords.length + learningWords.length > 0 ? (
        <AppCard style={styles.words}>
          <WordChips
            title={titleOf(t("assessment_history_known_title"), knownWords)}
            tone="success"
            words={knownWords}
          />
          <WordChips
            title={titleOf(t("assessment_history_learning_title"), learningWords)}
            tone="accent"
            words={learningWords}
          />
        </AppCard>
      ) : null}
      <ReportActions onBack={onBack} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  words: { gap: 20, padding: 20 },
});
