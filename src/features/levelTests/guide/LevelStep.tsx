/*
 * Shows one card per skill and lets the learner rate the skills that have no test result. A tested
 * skill shows its result as text, while an untested one gets a radio group whose choice is written
 * back through guide.edit. The cards keep no state of their own: what is chosen and which badge is
 * shown are worked out from the guide in each render. The buttons below go back to the goal or
 * hand the profile over with submitProfile, and are held while the guide is busy.
 */
import { useNavigation } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { bandLabel, knownBand } from "@/features/levelTests/assessment/bands";
import type { AssessmentKind } from "@/features/levelTests/assessment/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { ChoiceRow } from "./ChoiceRow";
import { type Choice, SELF_BANDS, SKILL_ICONS, SKILLS } from "./choices";
import { IconTile } from "./IconTile";
import type { Guide } from "./useGuide";

/** How well the learner does in each skill: as tested, or as they say themselves. */
export function LevelStep({ guide }: { guide: Guide }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Both links leave for other screens; neither changes the guide's step.
  const { navigate } = useNavigation();
  return (
    <View style={styles.step}>
      <Text color="textSecondary" lineFactor={1.45}>
        {t("guide_level_desc")}
      </Text>
      {SKILLS.map((skill) => (
        <SkillCard key={skill.value} skill={skill} guide={guide} />
      ))}
      <View style={[styles.hint, { borderColor: colors.gray400 }]}>
        <Text size="sm" color="textSecondary" lineFactor={1.5}>
          {t("guide_test_hint")}
        </Text>
        <Link label={`${t("guide_test_hint_later")} ›`} onPress={() => navigate("AssessmentHub")} />
      </View>
      <View style={styles.buttons}>
        <AppButton
          title={t("guide_back")}
          variant="secondary"
          disabled={guide.isBusy}
          onPress={() => guide.setStep("goal")}
        />
        <AppButton
          title={t("guide_next")}
          loading={guide.isBusy}
          onPress={guide.submitProfile}
          style={styles.next}
        />
      </View>
    </View>
  );
}

/**
 * A test result outranks what the learner said: with one, the radio group, the prefilled badge and
 * the test link all disappear. The link to a test is offered for "vocab" alone.
 */
function SkillCard({ skill, guide }: { skill: Choice<AssessmentKind>; guide: Guide }) {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  // learner is the profile as of this render. A press passes edit a copy of selfReport with just
  // this skill replaced, so the ratings of the other skills are kept.
  const { learner, edit, tested, isBusy } = guide;
  const kind = skill.value;
  const testedBand = tested[kind];
  // The text for a tested skill is looked up by this band, not by the raw result. When knownBand
  // yields nothing, the description is left out, while the badge still shows as it depends on
  // testedBand.
  const describedBand = knownBand(testedBand ?? "");
  // The prefilled badge needs two things: the skill is still listed in prefilled, and its rating
  // still equals guide.startLevel. Choosing a row takes the skill off that list, even if the same
  // band is chosen again, because it is then the learner's own answer. With ["vocab", "reading"],
  // a press in the reading card leaves ["vocab"].
  const said = learner.selfReport[kind];

  return (
    <AppCard style={styles.card}>
      <View style={styles.head}>
        <IconTile icon={SKILL_ICONS[kind]} tone="voice" />
        <Text weight="bold" accessibilityRole="header" style={styles.title}>
          {t(skill.label)}
        </Text>
        {testedBand ? (
          <Tag tone="success" label={t("assessment_tested_badge", { band: bandLabel(testedBand) })} />
        ) : learner.prefilled.includes(kind) && said === guide.startLevel ? (
          <Tag label={t("guide_prefilled_badge", { level: bandLabel(guide.startLevel) })} />
        ) : null}
        {kind === "vocab" && !testedBand ? (
          <Link
            label={t("guide_go_test")}
            disabled={isBusy}
            onPress={() => navigate("AssessmentVocab", { from: "guide" })}
          />
        ) : null}
      </View>
      {describedBand ? (
        <Text size="sm" color="textSecondary" lineFactor={1.45}>
          {t(`guide_sr_${kind}_${describedBand}`)}
        </Text>
      ) : null}
      {testedBand ? null : (
        <View role="radiogroup" accessibilityLabel={t(skill.label)}>
          {SELF_BANDS.map((band, place) => (
            <ChoiceRow
              key={band}
              isParted={place > 0}
              label={t(`guide_sr_${kind}_${band}`)}
              isChosen={band === said}
              onPress={() =>
                edit({
                  selfReport: { ...learner.selfReport, [kind]: band },
                  prefilled: learner.prefilled.filter((one) => one !== kind),
                })
              }
            />
          ))}
        </View>
      )}
    </AppCard>
  );
}

interface LinkProps {
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * The text is small, so hitSlop widens the touch area by 12 on each side. The disabled state is
 * passed twice: once to block the press and once to tell assistive technology.
 */
function Link({ label, disabled = false, onPress }: LinkProps) {
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="link"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={12}
      onPress={onPress}
      style={dimsWhenPressed([styles.link, disabled && styles.disabled])}
    >
      <ControlText style={[styles.linkText, { color: colors.accentDark }]}>{label}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The head wraps, so a long badge or the test link moves to a new line instead of squeezing the
 * title.
 */
const styles = StyleSheet.create({
  step: { gap: 12 },
  card: { gap: spacing.sm },
  head: { minHeight: 32, flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: spacing.sm },
  title: { flexGrow: 1 },
  hint: {
    alignItems: "flex-start",
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderStyle: "dashed",
    borderRadius: radius.lg,
  },
  link: { borderRadius: radius.xs },
  disabled: { opacity: 0.45 },
  linkText: { fontSize: typography.fontSize.sm, fontWeight: typography.fontWeight.bold },
  buttons: { flexDirection: "row", gap: 12, marginTop: spacing.xs },
  next: { flex: 1 },
});
