/*
 * Chooses what the speaking test shows from the step that `useTest` holds: an attempt, a report,
 * or else the intro with its start button. The result of an attempt goes back through
 * `test.finish`.
 */
import { useNavigation } from "@react-navigation/native";
import { startSpeakingAssessment } from "@/features/levelTests/assessment/api";
import { StartButton, TestIntro } from "@/features/levelTests/assessment/TestIntro";
import { useTest } from "@/features/levelTests/assessment/useTest";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { SpeakingAttempt } from "./SpeakingAttempt";
import { SpeakingReport } from "./SpeakingReport";

/** One task, a spoken answer, and what the server hears in it. */
export function AssessmentSpeakingScreen() {
  const { t } = useMobileCoreI18n();
  const { goBack } = useNavigation();
  const test = useTest("speaking", startSpeakingAssessment);
  const { step, backToIntro } = test;

  // The session id as key mounts a new attempt for another session, so no recording or error of
  // the previous one is carried over.
  if (step.at === "stage") {
    const task = step.stage;
    return <SpeakingAttempt key={task.sessionId} task={task} onResult={test.finish} onLeave={goBack} />;
  }
  // A report opened from the past leads back to the intro; a new one leaves the screen.
  if (step.at === "report") {
    return <SpeakingReport result={step.report} onBack={step.isPast ? backToIntro : goBack} />;
  }
  return (
    <TestIntro
      kind="speaking"
      title={t("assessment_speaking_intro_title")}
      description={t("assessment_speaking_intro_desc")}
      onView={test.openPast}
    >
      <StartButton error={test.error} isStarting={test.isStarting} onPress={() => test.start()} />
    </TestIntro>
  );
}
