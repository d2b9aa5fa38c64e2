/*
 * Takes a learner through one speaking task: the prompt beside or above the recording control,
 * then a waiting view while the answer is scored. `useTake` holds the recording and `useScoring`
 * sends it and reports the result through `onResult`. Both hooks live in the attempt itself, so
 * the recording outlasts the waiting view and can be sent again after a failure. Each hook has an
 * error of its own, and the two are merged into the one message that the control shows.
 */
import Lightbulb from "lucide-react-native/icons/lightbulb";
import { ScrollView, StyleSheet, View } from "react-native";
import type {
  SpeakingAssessmentResult,
  SpeakingAssessmentTask,
} from "@/features/levelTests/assessment/speakingTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { Covered } from "@/ui/sheets/Covered";
import { TakeControl } from "./TakeControl";
import { useScoring } from "./useScoring";
import { useTake } from "./useTake";

interface SpeakingAttemptProps {
  task: SpeakingAssessmentTask;
  onResult: (result: SpeakingAssessmentResult) => void;
  /**
   * Reached from the waiting view, so it can be called while the scoring still runs.
   */
  onLeave: () => void;
}

/** One task and the learner's answer, up to its score. After a failure the answer is still there. */
export function SpeakingAttempt({ task, onResult, onLeave }: SpeakingAttemptProps) {
  const { t } = useMobileCoreI18n();
  const { isLow } = useDeviceClass();
  const { sessionId, prompt } = task;
  const { minSeconds, maxSeconds } = prompt;
  // Both hooks must stay above the early return below: hooks have to run in the same order on each
  // render, and their state has to survive the change to the waiting view and back.
  const take = useTake(prompt);
  const scoring = useScoring(sessionId, onResult);
  if (scoring.isScoring) return <Scoring isHandedIn={scoring.isHandedIn} onLeave={onLeave} />;

  // Only "too_short" has its own text, which names the least number of seconds. Another problem
  // gets the general message, and no problem stays empty, so that `problem || scoring.error` can
  // fall through to the scoring error.
  const problem =
    take.problem === "too_short"
      ? t("assessment_speaking_too_short", { min: minSeconds })
      : take.problem && t("assessment_error_generic");

  // A new recording makes the last scoring error out of date, so it is cleared before the
  // recording starts.
  function record() {
    scoring.forgetError();
    void take.record();
  }

  // The problem of the take has to go first: it takes precedence in the message, so one left
  // standing would hide an error from the scoring that follows. Without a take nothing is sent.
  function submit() {
    take.silence();
    take.forgetProblem();
    if (take.take) void scoring.submit(take.take);
  }

  // On a low screen the card becomes a row, with the task on one side and the control on the
  // other. The task scrolls by itself, so a long prompt does not push the control out of sight.
  return (
    <Screen column contentStyle={styles.page}>
      <AppCard style={[styles.card, isLow && styles.beside]}>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.task}>
          <TaskText {...prompt} />
        </ScrollView>
        <TakeControl
          take={take}
          minSeconds={minSeconds}
          maxSeconds={maxSeconds}
          error={problem || scoring.error}
          onRecord={record}
          onSubmit={submit}
        />
      </AppCard>
    </Screen>
  );
}

/**
 * Receives the whole prompt but uses only its text and hints. An empty list leaves out the heading
 * of the hints as well. Each hint is its own React key, so the hints of one task have to differ.
 */
function TaskText({ text, hints }: SpeakingAssessmentTask["prompt"]) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <>
      <Text size="sm" weight="bold" color="accentDark">
        {t("assessment_speaking_task_label")}
      </Text>
      <View style={[styles.prompt, { backgroundColor: colors.surfaceSunken }]}>
        <Text size="xl" weight="bold" lineFactor={1.4} accessibilityRole="header">
          {text}
        </Text>
      </View>
      {hints.length > 0 ? (
        <View style={styles.hints}>
          <View style={styles.line}>
            <Lightbulb size={16} color={colors.textSecondary} />
            <Text size="sm" weight="semibold" color="textSecondary">
              {t("assessment_speaking_hints_label")}
            </Text>
          </View>
          {hints.map((hint) => (
            <View key={hint} style={styles.line}>
              <Text weight="bold" color="accent">
                {"· "}
              </Text>
              <Text lineFactor={1.4} style={styles.hint}>
                {hint}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
    </>
  );
}

/**
 * The note about leaving is laid out from the start and only made transparent until the answer is
 * handed in. So the card keeps its size, and the button does not move under a finger when the note
 * appears. The button itself works the whole time.
 */
function Scoring({ isHandedIn, onLeave }: { isHandedIn: boolean; onLeave: () => void }) {
  const { t } = useMobileCoreI18n();
  return (
    <Screen scroll column contentStyle={styles.waiting}>
      <AppCard style={styles.scoring} accessibilityLiveRegion="polite">
        <Spinner size="large" />
        <Text size="lg" weight="bold" align="center" lineFactor={1.35}>
          {t("assessment_speaking_scoring")}
        </Text>
        {/* Until then, whoever leaves may lose the answer. */}
        <Covered when={!isHandedIn} style={!isHandedIn && styles.unseen}>
          <Text color="textSecondary" align="center" lineFactor={1.5}>
            {t("assessment_speaking_scoring_leave")}
          </Text>
        </Covered>
        <AppButton
          title={t("assessment_result_back")}
          variant="secondary"
          onPress={onLeave}
          style={styles.leave}
        />
      </AppCard>
    </Screen>
  );
}

/**
 * `beside` centres its children, so in the row they are no longer stretched to the card's height.
 * `maxHeight` in `scroll` then limits the task to the card, and a longer one scrolls instead of
 * running over the edge.
 */
const styles = StyleSheet.create({
  page: { paddingVertical: spacing.md },
  card: { flex: 1, gap: spacing.sm },
  beside: { flexDirection: "row", alignItems: "center", gap: spacing.lg, paddingVertical: spacing.sm },
  scroll: { flex: 1, maxHeight: "100%" },
  task: { gap: 12, paddingBottom: spacing.sm },
  prompt: { padding: 20, borderRadius: radius.lg },
  hints: { gap: 12, paddingTop: spacing.sm },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  hint: { flex: 1 },
  waiting: { justifyContent: "center", paddingVertical: spacing.md },
  scoring: { alignItems: "center", gap: spacing.md, paddingVertical: spacing.xl, paddingHorizontal: 20 },
  unseen: { opacity: 0 },
  leave: { alignSelf: "stretch", marginTop: spacing.sm },
});
