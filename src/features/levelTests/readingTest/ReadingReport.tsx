/*
 * Shows the result of a reading test: the band with its reading speed, the path through the
 * difficulty steps, and a chip for each passage question that tells its type and whether it was
 * right. Fixed rules and notes follow, and then the actions that lead away. The parts that depend
 * on the report drop out when their data is missing: no speed at 0, no passage step and no chips
 * without a passage. Labels come from translation keys, and a question type that has no key is
 * shown as it came.
 */
import { useNavigation } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { bandLabel, knownBand } from "@/features/levelTests/assessment/bands";
import { DifficultyPath } from "@/features/levelTests/assessment/DifficultyPath";
import { InfoLine } from "@/features/levelTests/assessment/InfoLine";
import { ReportActions } from "@/features/levelTests/assessment/ReportActions";
import { ReportCard } from "@/features/levelTests/assessment/ReportCard";
import type { ReadingAssessmentReport } from "@/features/levelTests/assessment/readingTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";

interface ReadingReportProps {
  report: ReadingAssessmentReport;
  /**
   * A past report offers only the way back; a new one also offers to go on to reading.
   */
  isPast: boolean;
  onBack: () => void;
}

/**
 * `as const` keeps these as literal keys, which lets `t` check them. They also serve as React keys
 * below, so no rule may stand here twice.
 */
const RULES = [
  "assessment_reading_rule_ctest",
  "assessment_reading_rule_passage",
  "assessment_reading_rule_qtype",
] as const;

/**
 * Translation keys by the question type that the report carries. A type that is added here gets
 * its label without a change elsewhere; see `typeLabel`.
 */
const QUESTION_TYPES = {
  main: "assessment_qtype_main",
  detail: "assessment_qtype_detail",
  inference: "assessment_qtype_inference",
  vocab: "assessment_qtype_vocab",
} as const;

export function ReadingReport({ report, isPast, onBack }: ReadingReportProps) {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const styles = useThemedStyles(createStyles);
  const { band, wpm, ctest, passage } = report;
  // Used to build a translation key, so a band that yields no anchor must not get that far:
  // `anchor &&` below passes the empty value on instead.
  const anchor = knownBand(band);
  // Joins a label and a unit text that carries the number. It is built even when `wpm` is 0, but
  // the card gets it as a caption only above 0.
  const speed = [t("assessment_reading_wpm_label"), t("assessment_reading_wpm_unit", { n: wpm })].join(" · ");
  // The steps of `ctest` come first in their own order, and the passage is the last one. Two such
  // steps and a passage give three entries; without a passage there are two. Each entry keeps its
  // own fields and gains a label.
  const steps = [
    ...ctest.map((step) => ({ ...step, label: t("assessment_reading_step_ctest") })),
    ...(passage ? [{ ...passage, label: t("assessment_reading_step_passage") }] : []),
  ];

  // The chips depend on `types.length`, so an absent passage and an empty list both leave out the
  // heading too. Each chip carries a mark as well as a colour, so the outcome can be read without
  // telling the colours apart.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <ReportCard
        title={t("assessment_reading_result_title")}
        figure={bandLabel(band)}
        caption={wpm > 0 ? speed : undefined}
        anchor={anchor && t(`assessment_anchor_reading_${anchor}`)}
      >
        <DifficultyPath title={t("assessment_reading_ladder_title")} steps={steps} />
        {passage?.types.length ? (
          <View style={styles.group}>
            <Text weight="semibold" accessibilityRole="header">
              {t("assessment_reading_qtype_label")}
            </Text>
            <View style={styles.chips}>
              {passage.types.map(({ type, correct }, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: two questions can be of one type, and they never move
                <View key={place} style={[styles.chip, correct ? styles.right : styles.wrong]}>
                  <Text size="sm" weight="medium" color={correct ? "successText" : "dangerText"}>
                    {`${typeLabel(type)} ${correct ? "✓" : "✗"}`}
                  </Text>
                </View>
              ))}
            </View>
          </View>
        ) : null}
        <View style={styles.box}>
          <Text size="sm" weight="semibold">
            {t("assessment_reading_rule_title")}
          </Text>
          {RULES.map((rule) => (
            <Text key={rule} size="sm" color="textSecondary" lineFactor={1.45}>
              {`· ${t(rule)}`}
            </Text>
          ))}
        </View>
        <Text size="sm" color="textSecondary" lineFactor={1.45}>
          {t("assessment_no_answer_notice")}
        </Text>
        <InfoLine text={t("assessment_footer_note")} />
      </ReportCard>
      <ReportActions
        onBack={onBack}
        onward={
          isPast ? undefined : { title: t("guide_done_go_reading"), onPress: () => navigate("DramaReading") }
        }
      />
    </Screen>
  );

  // A function declaration is hoisted, so the JSX above can call it although it stands after the
  // return. "detail" gives its translated label, while a type without an entry, say "tone", comes
  // back unchanged. The check with `in` is what justifies the cast.
  function typeLabel(type: string) {
    return type in QUESTION_TYPES ? t(QUESTION_TYPES[type as keyof typeof QUESTION_TYPES]) : type;
  }
}

/**
 * A function of the colours rather than a fixed sheet, because the chips and the box take their
 * backgrounds from the current theme.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: spacing.md, paddingVertical: spacing.md },
    group: { gap: spacing.sm },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: radius.sm },
    right: { backgroundColor: colors.successSubtle },
    wrong: { backgroundColor: colors.dangerSubtle },
    box: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surfaceSunken },
  });
