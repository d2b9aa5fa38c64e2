/*
 * Lets the learner choose which parts of a report to apply, sends that choice and then shows the
 * outcome. The switch and the chips change local state only; nothing leaves the card until the
 * button calls `mutate`. Once the mutation has data, the form gives way to `ConfirmedCard`, whose
 * lines come from the result and not from what was ticked.
 */
import Check from "lucide-react-native/icons/check";
import Gauge from "lucide-react-native/icons/gauge";
import Plus from "lucide-react-native/icons/plus";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failureMessage } from "@/data/failureMessage";
import { bandLabel } from "@/features/levelTests/assessment/bands";
import { useVocabConfirmation } from "@/features/levelTests/assessment/queries";
import { TestError } from "@/features/levelTests/assessment/TestIntro";
import type { VocabAssessmentReport, VocabConfirmResult } from "@/features/levelTests/assessment/vocabTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { WordChips } from "./WordChips";

/** The learner decides what a new report changes: the level, and the lists of words. */
export function VocabConfirmCard({ report }: { report: VocabAssessmentReport }) {
  const { t } = useMobileCoreI18n();
  // Everything starts out accepted, so confirming without a touch applies the level and sends both
  // full lists.
  const [applyBand, setApplyBand] = useState(true);
  // The report seeds this state on the first render only. To show another report, the card has to
  // be mounted anew, for example with a different key, or the earlier words stay chosen.
  const [familiarWords, setFamiliarWords] = useState(report.knownWords);
  const [learningWords, setLearningWords] = useState(report.learningWords);
  const { data, error, isPending, mutate } = useVocabConfirmation();
  // This early return must stay below the hooks, because React needs the same hooks to run on
  // every render.
  if (data) return <ConfirmedCard result={data} />;

  // One text serves as both the visible heading and the label of the switch, so the two can't
  // drift apart.
  const label = t("assessment_apply_band_label", { band: bandLabel(report.band) });
  return (
    <AppCard style={styles.card}>
      <View style={styles.level}>
        <View style={styles.texts}>
          <Text weight="semibold" lineFactor={1.35}>
            {label}
          </Text>
          <Text size="sm" color="textSecondary" lineFactor={1.45}>
            {t("assessment_apply_band_hint")}
          </Text>
        </View>
        <Switch value={applyBand} onValueChange={setApplyBand} label={label} disabled={isPending} />
      </View>
      <WordChips
        title={t("assessment_known_group_title")}
        icon={Check}
        tone="success"
        words={report.knownWords}
        chosen={familiarWords}
        disabled={isPending}
        onChange={setFamiliarWords}
      />
      <WordChips
        title={t("assessment_learning_group_title")}
        icon={Plus}
        tone="accent"
        words={report.learningWords}
        chosen={learningWords}
        disabled={isPending}
        onChange={setLearningWords}
      />
      <TestError text={error ? failureMessage(error, t("assessment_error_generic")) : ""} />
      <AppButton
        title={t("assessment_confirm_cta")}
        loading={isPending}
        onPress={() => mutate({ sessionId: report.sessionId, applyBand, familiarWords, learningWords })}
      />
    </AppCard>
  );
}

/**
 * Shows a line only for what really changed. With `addedFamiliar` 3, `addedLearning` 0 and no
 * applied band there is a single line about three familiar words; when no line is left, a sentence
 * says that nothing changed.
 */
function ConfirmedCard({ result }: { result: VocabConfirmResult }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { addedFamiliar, addedLearning, appliedBand } = result;
  // A count of zero leaves `false` in the array, which the filter drops, so the code below can
  // destructure what remains.
  const lines = [
    addedFamiliar > 0 && { icon: Check, text: t("assessment_confirm_done_familiar", { n: addedFamiliar }) },
    addedLearning > 0 && { icon: Plus, text: t("assessment_confirm_done_learning", { n: addedLearning }) },
    appliedBand && {
      icon: Gauge,
      text: t("assessment_confirm_done_band", { band: bandLabel(appliedBand) }),
    },
  ].filter((line) => typeof line === "object");
  return (
    <AppCard style={styles.card}>
      <LiveView style={styles.lines}>
        <Text weight="semibold">{t("assessment_confirm_done_title")}</Text>
        {lines.map(({ icon: Icon, text }) => (
          <View key={text} style={styles.line}>
            <Icon size={18} color={colors.successText} />
            <Text style={styles.texts}>{text}</Text>
          </View>
        ))}
        {lines.length === 0 ? <Text color="textSecondary">{t("assessment_confirm_nothing")}</Text> : null}
      </LiveView>
    </AppCard>
  );
}

/**
 * `texts` is used twice: around the label and hint in the form, and directly on the text of a
 * result line, where `flex: 1` makes long text wrap beside the icon.
 */
const styles = StyleSheet.create({
  card: { gap: 20 },
  level: { flexDirection: "row", alignItems: "center", gap: spacing.md },
  texts: { flex: 1, gap: 4 },
  lines: { gap: 12 },
  line: { flexDirection: "row", alignItems: "center", gap: 10 },
});
