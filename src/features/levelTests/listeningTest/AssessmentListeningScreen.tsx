/*
 * Leads the learner through the listening test, from the introduction over its stages to the
 * report. useTest holds the step, and this screen picks the view for it: a stage, a report or,
 * failing both, the introduction. What the introduction offers depends on the levels known from
 * the overview. A listening or reading level allows a direct start. Without either, the learner is
 * advised to take the reading test first, but may go on and pick a level.
 */
import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { startListeningAssessment, submitListeningAssessment } from "@/features/levelTests/assessment/api";
import { bandLabel } from "@/features/levelTests/assessment/bands";
import { LevelPick } from "@/features/levelTests/assessment/LevelPick";
import { useAssessmentOverview } from "@/features/levelTests/assessment/queries";
import { StartButton, TestError, TestIntro } from "@/features/levelTests/assessment/TestIntro";
import { testedBand } from "@/features/levelTests/assessment/types";
import { useTest } from "@/features/levelTests/assessment/useTest";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { PLAY_LIMIT } from "./clipPlayer";
import { ListeningPart } from "./ListeningPart";
import { ListeningReport } from "./ListeningReport";

/** Messages, dialogues and dictations, each of which can be heard twice. */
export function AssessmentListeningScreen() {
  const { t } = useMobileCoreI18n();
  const { goBack } = useNavigation();
  const { data: overview, isLoading } = useAssessmentOverview();
  // Set once the learner declines the reading test, and not reset here. A known level still comes
  // first, as it is checked before this.
  const [startsAnyway, setStartsAnyway] = useState(false);
  const test = useTest("listening", startListeningAssessment);
  const { step, error, isStarting, isSubmitting, start, backToIntro } = test;

  if (step.at === "stage") {
    // The key joins session and stage, so each new stage mounts a fresh ListeningPart and no
    // answers or play counts held inside it carry over.
    const { stage } = step;
    return (
      <ListeningPart
        key={`${stage.sessionId} ${stage.stage}`}
        stage={stage}
        isSubmitting={isSubmitting}
        error={error}
        onSubmit={(submission) => test.submit((headers) => submitListeningAssessment(submission, headers))}
      />
    );
  }
  if (step.at === "report") {
    // A past report was opened from the introduction and returns there. After a test just taken,
    // going back leaves the screen.
    const { report, isPast } = step;
    return <ListeningReport report={report} onBack={isPast ? backToIntro : goBack} />;
  }
  // Both levels allow the direct start, but the listening one decides the wording: with b1 in
  // listening and b2 in reading, the text speaks of a retest at b1.
  const listening = testedBand(overview, "listening");
  const reading = testedBand(overview, "reading");
  // The spinner comes before the other cases, since levels still loading would look like none and
  // bring up the advice for a moment. The start button calls start without an argument, which
  // keeps the press event out of it, while LevelPick hands its pick straight to start.
  return (
    <TestIntro
      kind="listening"
      title={t("assessment_listening_intro_title")}
      description={t("assessment_listening_intro_desc")}
      meta={t("assessment_listening_play_limit_hint", { n: PLAY_LIMIT })}
      onView={test.openPast}
    >
      {isLoading ? (
        <Spinner />
      ) : listening || reading ? (
        <>
          <Text size="sm" weight="medium" color="accentDark" lineFactor={1.45}>
            {listening
              ? t("assessment_listening_intro_retest", { band: bandLabel(listening) })
              : t("assessment_listening_intro_reading_based", { band: bandLabel(reading) })}
          </Text>
          <StartButton error={error} isStarting={isStarting} onPress={() => start()} />
        </>
      ) : startsAnyway ? (
        <LevelPick kind="listening" error={error} isStarting={isStarting} onPick={start} />
      ) : (
        <ReadingFirst error={error} onStartAnyway={() => setStartsAnyway(true)} />
      )}
    </TestIntro>
  );
}

/** With a reading level the test begins at a better place. */
function ReadingFirst({ error, onStartAnyway }: { error: string; onStartAnyway: () => void }) {
  // Declining is told to the parent, because LevelPick then takes the place of this whole box. The
  // error is shown here too, so a failed start stays visible whichever of the three ways the
  // introduction takes.
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { navigate } = useNavigation();
  return (
    <>
      <View style={[styles.box, { backgroundColor: colors.accentFaint, borderColor: colors.accentLight }]}>
        <Text weight="semibold">{t("assessment_listening_suggest_reading_title")}</Text>
        <Text size="sm" color="textSecondary" lineFactor={1.45}>
          {t("assessment_listening_suggest_reading_desc")}
        </Text>
        <View style={styles.ways}>
          <AppButton
            title={t("assessment_listening_go_reading")}
            onPress={() => navigate("AssessmentReading")}
            style={styles.way}
            textStyle={styles.label}
          />
          <AppButton
            title={t("assessment_listening_start_direct")}
            variant="secondary"
            onPress={onStartAnyway}
            style={styles.way}
            textStyle={styles.label}
          />
        </View>
      </View>
      <TestError text={error} />
    </>
  );
}

/**
 * Both buttons take an equal share of the row, whatever the length of their translated titles.
 */
const styles = StyleSheet.create({
  box: { gap: spacing.sm, padding: spacing.md, borderWidth: 1, borderRadius: radius.lg },
  ways: { flexDirection: "row", gap: spacing.sm, marginTop: spacing.xs },
  way: { flex: 1 },
  label: { fontSize: 14 },
});
