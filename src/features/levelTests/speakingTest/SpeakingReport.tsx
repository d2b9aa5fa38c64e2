/*
 * Shows the result of a speaking test: the band with the speech rate, a scored bar for each
 * dimension, and then the suggestion, the better version and the transcript. Those last three, the
 * comments and the rate appear only when the result has something for them. The transcript starts
 * folded, and whether it is open is the only state kept here. The rest is derived from `result` on
 * each render.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { bandLabel, knownBand } from "@/features/levelTests/assessment/bands";
import { InfoLine } from "@/features/levelTests/assessment/InfoLine";
import { ReportActions } from "@/features/levelTests/assessment/ReportActions";
import { ReportCard } from "@/features/levelTests/assessment/ReportCard";
import type { SpeakingAssessmentResult } from "@/features/levelTests/assessment/speakingTypes";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";

/**
 * Translation keys by the dimension's key in the result. `Partial` makes a lookup possibly
 * undefined, so the compiler insists on a fallback for a key that is not listed.
 */
const DIMENSIONS: Partial<Record<string, MessageKey>> = {
  vocabulary: "assessment_speaking_dim_vocabulary",
  grammar: "assessment_speaking_dim_grammar",
  coherence: "assessment_speaking_dim_coherence",
};
/**
 * The top of the scale, used for both the text and the bar: a score of 4 reads "4/5" and fills 80
 * percent. Changing it changes both together.
 */
const BEST_SCORE = 5;

interface SpeakingReportProps {
  result: SpeakingAssessmentResult;
  /**
   * The only action of this report. Where it leads is up to the screen, which passes different
   * functions for a past and a new result.
   */
  onBack: () => void;
}

export function SpeakingReport({ result, onBack }: SpeakingReportProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { band, speechRate, suggestion, betterVersion, transcript } = result;
  // Picks the text that explains the band. When there is no anchor, the empty value is passed on
  // and no translation key is built from it.
  const anchor = knownBand(band);
  return (
    <Screen scroll column contentStyle={styles.page}>
      <ReportCard
        title={t("assessment_speaking_result_title")}
        figure={bandLabel(band)}
        caption={speechRate > 0 ? t("assessment_speaking_rate_label", { n: speechRate }) : undefined}
        anchor={anchor && t(`assessment_anchor_speaking_${anchor}`)}
      >
        {result.dimensions.map(({ key, score, comment }, place) => {
          // A dimension without a label is shown under its raw key rather than dropped. The key
          // also identifies the row for React, so it may occur only once in a result. The bars
          // start one after another, 60 apart: the first with a delay of 0, the third with 120.
          const label = DIMENSIONS[key];
          return (
            <View key={key} style={styles.dimension}>
              <View style={styles.line}>
                <Text weight="semibold">{label ? t(label) : key}</Text>
                <Text size="sm" weight="semibold" color="textSecondary">{`${score}/${BEST_SCORE}`}</Text>
              </View>
              <ProgressBar percent={(score / BEST_SCORE) * 100} height={8} delay={place * 60} />
              {comment ? (
                <Text size="sm" color="textSecondary" lineFactor={1.45}>
                  {comment}
                </Text>
              ) : null}
            </View>
          );
        })}
        {suggestion ? (
          <View style={styles.group}>
            <Text weight="semibold">{t("assessment_speaking_suggestion_label")}</Text>
            <Text lineFactor={1.5}>{suggestion}</Text>
          </View>
        ) : null}
        {betterVersion ? (
          <View style={styles.group}>
            <Text weight="semibold">{t("assessment_speaking_better_label")}</Text>
            <View style={[styles.box, { backgroundColor: colors.accentFaint }]}>
              <Text lineFactor={1.6}>{betterVersion}</Text>
            </View>
          </View>
        ) : null}
        {transcript ? <Transcript text={transcript} /> : null}
        <InfoLine text={t("assessment_speaking_pron_pending")} />
      </ReportCard>
      <ReportActions onBack={onBack} />
    </Screen>
  );
}

/**
 * The toggle and the text it opens. The caller mounts it only for a transcript that is not empty,
 * so there is no button that would open nothing.
 */
function Transcript({ text }: { text: string }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Also passed on as the `expanded` state, which lets a screen reader tell whether the text is
  // open. The label itself stays the same either way.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setIsOpen(!isOpen)}
        style={dimsWhenPressed(styles.toggle)}
      >
        <ControlText style={[styles.toggleText, { color: colors.accentDark }]}>
          {t("assessment_speaking_transcript_label")}
        </ControlText>
      </AnalyticsPressable>
      {isOpen ? (
        <Text color="textSecondary" lineFactor={1.6}>
          {text}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * `toggle` is as tall as a touch needs, although its text is smaller, and `flex-start` keeps it
 * only as wide as that text, so a tap on the empty space beside it does nothing. The underline
 * marks the text as something to press, since it has no button shape.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  dimension: { gap: 6 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  group: { gap: spacing.sm },
  box: { padding: spacing.md, borderRadius: radius.md },
  toggle: { minHeight: MIN_TOUCH_SIZE, alignSelf: "flex-start", justifyContent: "center" },
  toggleText: {
    fontSize: typography.fontSize.md,
    fontWeight: typography.fontWeight.semibold,
    textDecorationLine: "underline",
  },
});
