/*
 * Asks for the learner's goal, weekly time, skills to focus on and a few words about themselves.
 * The answers live in the guide's `learner`, not here: each control shows a value from it and
 * sends its change through `edit`, and the next render shows the result. When `isGoalComplete`
 * accepts the learner, the button moves the guide on to the "level" step.
 */
import { StyleSheet, View } from "react-native";
import { ABOUT_ME_MAX_LEN } from "@/features/tutors/api";
import WeakPointChips from "@/features/tutors/learnerProfile/WeakPointChips";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { type Choice, examsFor, GOALS, SKILL_ICONS, SKILLS, TIMES } from "./choices";
import { GuideChips } from "./GuideChips";
import { isGoalComplete } from "./learner";
import { OrvoAtCard } from "./OrvoAtCard";
import type { Guide } from "./useGuide";

interface GoalStepProps {
  /**
   * `edit` is given just the fields that change, so a new question needs its own field in
   * `learner` and nothing else in this component's state.
   */
  guide: Guide;
  /**
   * Decides through `examsFor` which exams are offered; it has no part in the other questions.
   */
  supportLocale?: string;
}

/** Why, how much and what: all in one card. */
export function GoalStep({ guide: { learner, edit, setStep }, supportLocale }: GoalStepProps) {
  const { t } = useMobileCoreI18n();
  const { goalType, focusSkills, selfIntro } = learner;
  // The choices carry message keys, which are translated here at render time so that they follow
  // the current language. The type parameter keeps the exact value type, so that `edit` receives
  // one of the known values and not just any string or number.
  const worded = <Value extends string | number>(choices: Choice<Value>[]) =>
    choices.map(({ value, label }) => ({ value, label: t(label) }));

  // Two questions depend on others: the exam list shows only for the goal "exam", the weak points
  // only while "speaking" is among the skills. Tapping a skill toggles it in a new array: from
  // ["speaking"] a tap on speaking gives [], and the next gives ["speaking"] again. Hiding the
  // weak points sends no edit for them. The introduction is cut in `onChangeText` as well as
  // limited by `maxLength`, so an edit made here cannot store more than `ABOUT_ME_MAX_LEN`, the
  // limit the counter shows.
  return (
    <OrvoAtCard>
      <AppCard style={styles.card}>
        <View style={styles.question}>
          <Text size="lg" weight="bold" accessibilityRole="header">
            {t("guide_goal_title")}
          </Text>
          <GuideChips
            label={t("guide_goal_title")}
            options={worded(GOALS)}
            value={goalType}
            onPress={(chosen) => edit({ goalType: chosen })}
          />
          {goalType === "exam" ? (
            <>
              <Text size="sm" weight="semibold" color="textSecondary">
                {t("guide_goal_exam_which")}
              </Text>
              <GuideChips
                label={t("guide_goal_exam_which")}
                options={worded(examsFor(supportLocale))}
                value={learner.examCode}
                onPress={(examCode) => edit({ examCode })}
              />
            </>
          ) : null}
        </View>

        <View style={styles.question}>
          <Text weight="bold" accessibilityRole="header">
            {t("guide_time_title")}
          </Text>
          <GuideChips
            inColumns
            label={t("guide_time_title")}
            options={worded(TIMES)}
            value={learner.weeklyMinutes}
            onPress={(weeklyMinutes) => edit({ weeklyMinutes })}
          />
        </View>

        <View style={styles.question}>
          <Text weight="bold" lineFactor={1.35} accessibilityRole="header">
            {t("guide_focus_title")}
          </Text>
          <GuideChips
            label={t("guide_focus_title")}
            options={SKILLS.map(({ value, label }) => ({ value, label: t(label), icon: SKILL_ICONS[value] }))}
            value={focusSkills}
            onPress={(skill) =>
              edit({
                focusSkills: focusSkills.includes(skill)
                  ? focusSkills.filter((one) => one !== skill)
                  : [...focusSkills, skill],
              })
            }
          />
          {focusSkills.includes("speaking") ? (
            <WeakPointChips value={learner.weakPoints} onChange={(weakPoints) => edit({ weakPoints })} />
          ) : null}
        </View>

        <View style={styles.question}>
          <Text weight="bold" accessibilityRole="header">
            {t("profile_self_intro")}
            <Text size="xs" color="textSecondary">{`  ${t("onboarding_proficiency_optional")}`}</Text>
          </Text>
          <TextField
            multiline
            maxLength={ABOUT_ME_MAX_LEN}
            value={selfIntro}
            onChangeText={(text) => edit({ selfIntro: text.slice(0, ABOUT_ME_MAX_LEN) })}
            placeholder={t("profile_self_intro_placeholder")}
            accessibilityLabel={t("profile_self_intro")}
            helperText={`${t("about_me_modal_desc")} · ${selfIntro.length}/${ABOUT_ME_MAX_LEN}`}
            style={styles.intro}
          />
        </View>

        <AppButton
          title={t("guide_next")}
          disabled={!isGoalComplete(learner)}
          onPress={() => setStep("level")}
        />
      </AppCard>
    </OrvoAtCard>
  );
}

const styles = StyleSheet.create({
  card: { gap: 28, paddingTop: spacing.lg },
  question: { gap: 12 },
  intro: { minHeight: 96, lineHeight: 22 },
});
