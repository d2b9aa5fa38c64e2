/*
 * Puts the plan together from a header and three cards. The header sums up the learner's goal,
 * weekly time and up to two skills. The cards share the suggested plan, the learner's current
 * choice and the choose function, so a change in one goes through the guide and comes back to all
 * of them as props.
 */
import Sparkles from "lucide-react-native/icons/sparkles";
import { StyleSheet, View } from "react-native";
import { bandLabel, knownBand } from "@/features/levelTests/assessment/bands";
import type { AssessmentKind } from "@/features/levelTests/assessment/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { EXAMS, GOALS, labelOf, SKILLS, TIMES } from "./choices";
import { ReadingCard } from "./ReadingCard";
import type { Guide } from "./useGuide";
import { VoiceCard } from "./VoiceCard";
import { WordbookCard } from "./WordbookCard";

/** The suggested plan: words, lessons and something to read. */
export function PlanStep({ guide }: { guide: Guide }) {
  const { plan, choice, choose, coach, learner, isBusy: disabled } = guide;
  // The plan and the choice may both be missing, and the cards need both, so nothing is drawn
  // until they are there.
  if (!plan || !choice) return null;
  const part = { plan, choice, choose, disabled };
  // Weak points are passed on only if speaking is among the focus skills; otherwise the list is
  // empty and VoiceCard leaves its line out.
  const weakPoints = learner.focusSkills.includes("speaking") ? learner.weakPoints : [];
  return (
    <View style={styles.step}>
      <PlanHeader guide={guide} />
      <WordbookCard {...part} />
      <VoiceCard {...part} coach={coach} weakPoints={weakPoints} />
      <ReadingCard {...part} />
    </View>
  );
}

function PlanHeader({ guide }: { guide: Guide }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { goalType, examCode, weeklyMinutes } = guide.learner;
  // For an exam the name of the exam is more telling than the goal itself, so it is looked up in
  // EXAMS by its code.
  const goal = goalType === "exam" ? labelOf(EXAMS, examCode) : labelOf(GOALS, goalType);
  const time = labelOf(TIMES, weeklyMinutes);
  // A key without a label becomes an empty array, which flatMap drops. With no goal label, only
  // the time is shown and no stray separator appears.
  const facts = [goal, time].flatMap((key) => (key ? t(key) : []));
  // The cut to two comes after the unknown skills are dropped. If nothing is known of reading, but
  // speaking, vocab and listening are known, then speaking and vocab are shown.
  const skills = SHOWN_SKILLS.flatMap((skill) => describe(skill) ?? []).slice(0, 2);

  /** What is known of a skill; undefined while that is nothing. */
  function describe(skill: AssessmentKind) {
    const tested = guide.tested[skill];
    // A test result is preferred and the self-report is used only without one. A result that
    // knownBand does not recognise hides the skill; it does not fall back to the self-report.
    const band = knownBand(tested || guide.learner.selfReport[skill] || "");
    if (!band) return undefined;
    const title = t(labelOf(SKILLS, skill) ?? "assessment_title");
    const label = bandLabel(band);
    if (tested) return `${title} · ${t("assessment_tested_badge", { band: label })}`;
    // Tells a level that was filled in for the learner from one they chose, by the same prefilled
    // list that LevelStep shortens on a press.
    return guide.learner.prefilled.includes(skill)
      ? `${title} · ${t("guide_prefilled_badge", { level: label })}`
      : `${title} · ${label} · ${t("guide_vocab_basis_self")}`;
  }

  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        <View style={styles.recommended}>
          <Sparkles size={16} color={colors.accentDark} />
          <Text size="sm" weight="bold" color="accentDark">
            {t("today_pick_fallback_title")}
          </Text>
        </View>
        <Text size="xl" weight="bold" lineFactor={1.25} accessibilityRole="header">
          {t("guide_plan_title")}
        </Text>
      </View>
      <Text size="sm" color="textSecondary">
        {facts.join(" · ")}
      </Text>
      {skills.length > 0 ? (
        <View style={styles.skills}>
          {skills.map((skill) => (
            <View key={skill} style={[styles.skill, { backgroundColor: colors.surface }]}>
              <Text size="xs" weight="semibold">
                {skill}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
    </View>
  );
}

/** The order in which skills are worth a word. */
const SHOWN_SKILLS: AssessmentKind[] = ["reading", "speaking", "vocab", "listening"];

const styles = StyleSheet.create({
  step: { gap: 12 },
  header: { gap: spacing.sm, marginBottom: spacing.xs },
  // The mascot on his pile of books stands at the right.
  titles: { gap: 2, paddingRight: 100 },
  recommended: { flexDirection: "row", alignItems: "center", gap: 6 },
  skills: { flexDirection: "row", flexWrap: "wrap", gap: 6, marginTop: 2 },
  skill: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: radius.full },
});
