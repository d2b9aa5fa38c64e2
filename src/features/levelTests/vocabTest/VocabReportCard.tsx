/*
 * Shows a vocabulary report as one large figure, followed by a bar with a percentage for each band
 * and a warning once two or more made-up words were flagged. For a new report the figure counts up
 * first and the bars follow one after another. A past report, or a device set to reduce motion,
 * gets no count and no delays.
 */
import { StyleSheet, View } from "react-native";
import { bandLabel, knownBand, ordinalOf } from "@/features/levelTests/assessment/bands";
import { InfoLine } from "@/features/levelTests/assessment/InfoLine";
import { ReportCard } from "@/features/levelTests/assessment/ReportCard";
import type { VocabAssessmentReport } from "@/features/levelTests/assessment/vocabTypes";
import { useCountUp } from "@/features/progress/celebrations/useCountUp";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";

const COUNTING_MS = 700;
/**
 * The first bar waits until the count is over, and each later one a little longer: the bar at
 * index 2 gets a delay of 700 + 2 * 60 = 820 ms.
 */
const BETWEEN_BARS_MS = 60;

/** So many words, and how much of each level. A past result stands still. */
export function VocabReportCard({ report, isPast }: { report: VocabAssessmentReport; isPast: boolean }) {
  const { t } = useMobileCoreI18n();
  // The hook stands first on purpose: with `isPast` in front, `||` would skip the hook call for
  // past reports.
  const isStill = useReduceMotion() || isPast;
  const shownSize = useCountUp(report.vocabSize, COUNTING_MS, 0, !isStill);
  const anchor = knownBand(report.band);

  return (
    <ReportCard
      title={t("assessment_result_title")}
      figure={shownSize.toLocaleString()}
      finalFigure={report.vocabSize.toLocaleString()}
      caption={t("assessment_vocab_size_label")}
      anchor={anchor && t(`assessment_anchor_vocab_${anchor}`)}
      band={report.band}
    >
      <Text weight="semibold" accessibilityRole="header">
        {t("assessment_band_distribution")}
      </Text>
      {report.bandAccuracy.map(({ band, adjusted }, place) => {
        // `adjusted` is a fraction, so 0.874 becomes 87. Bar and text share the rounded number and
        // therefore agree.
        const percent = Math.round(adjusted * 100);
        // The stronger colour follows the order of the bands, not the percentage: each band up to
        // and including the report's own gets it.
        const isReached = ordinalOf(band) <= ordinalOf(report.band);
        return (
          <View key={band} style={styles.band}>
            <Text
              size="sm"
              weight="semibold"
              color={band === report.band ? "accentDark" : "textPrimary"}
              style={styles.name}
            >
              {bandLabel(band)}
            </Text>
            <ProgressBar
              percent={percent}
              color={isReached ? "accent" : "accentLight"}
              trackColor="gray100"
              height={10}
              delay={isStill ? null : COUNTING_MS + place * BETWEEN_BARS_MS}
              style={styles.bar}
            />
            <Text size="sm" weight="medium" color="textSecondary" align="right" style={styles.percent}>
              {`${percent}%`}
            </Text>
          </View>
        );
      })}
      {report.pseudoFlagged >= 2 ? (
        <InfoLine isWarning text={t("assessment_pseudo_flagged", { n: report.pseudoFlagged })} />
      ) : null}
    </ReportCard>
  );
}

/**
 * The fixed widths of `name` and `percent` make the bars of all rows start and end at the same
 * place.
 */
const styles = StyleSheet.create({
  band: { flexDirection: "row", alignItems: "center", gap: 12 },
  name: { width: 26 },
  bar: { flex: 1 },
  percent: { width: 42, fontVariant: ["tabular-nums"] },
});
