import { StyleSheet, View } from "react-native";
import { bandLabel, knownBand } from "@/features/levelTests/assessment/bands";
import { DifficultyPath } from "@/features/levelTests/assessment/DifficultyPath";
import { InfoLine } from "@/features/levelTests/assessment/InfoLine";
import type { ListeningAssessmentReport } from "@/features/levelTests/assessment/listeningTypes";
import { ReportActions } from "@/features/levelTests/assessment/ReportActions";
import { ReportCard } from "@/features/levelTests/assessment/ReportCard";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { sectionLabel } from "./sections";

interface ListeningReportProps {
  report: ListeningAssessmentReport;
  onBack: () => void;
}

export function ListeningReport({ report, onBack }: ListeningReportProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const anchor = knownBand(report.band);
  return (
    <Screen scroll column contentStyle={styles.page}>
      <ReportCard
        title={t("assessment_listening_result_title")}
        figure={bandLabel(report.band)}
        anchor={anchor && t(`assessment_anchor_listening_${anchor}`)}
      >
        <DifficultyPath
          title={t("assessment_listening_ladder_title")}
          steps={report.ladder.map((step) => ({ ...step, label: sectionLabel(step.kind, t) }))}
        />
        <View>
          {report.sections
            .filter(({ total }) => total > 0)
            .map(({ kind, correct, total }) => (
              <View key={kind} style={[styles.section, { borderTopColor: colors.border }]}>
                <Text>{sectionLabel(kind, t)}</Text>
                <Text weight="semibold">{`${correct}/${total}`}</Text>
              </View>
            ))}
        </View>
        <View style={[styles.box, { backgroundColor: colors.surfaceSunken }]}>
          <Text size="sm" color="textSecondary" lineFactor={1.45}>
            {t("assessment_no_answer_notice")}
          </Text>
        </View>
      </ReportCard>
      <InfoLine text={t("assessment_footer_note")} />
      <ReportActions onBack={onBack} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  section: {
    minHeight: 44,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  box: { padding: 12, borderRadius: radius.md },
});
