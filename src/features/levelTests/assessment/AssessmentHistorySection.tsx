import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { CLOCK, formatMoment } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BandTrendChart } from "./BandTrendChart";
import { bandLabel } from "./bands";
import { useAssessmentHistory, useScoringWatch } from "./queries";
import type { AssessmentHistoryItem, AssessmentId, AssessmentKind } from "./types";

interface AssessmentHistorySectionProps {
  kind: AssessmentKind;
  /** Opens the report of a completed test. */
  onView: (sessionId: AssessmentId) => void;
}

const timeOf = ({ completedAt, createdAt }: AssessmentHistoryItem) => completedAt || createdAt;

/** The learner's tests of one kind, the newest first. Nothing is shown of it while there are none. */
export function AssessmentHistorySection({ kind, onView }: AssessmentHistorySectionProps) {
  const { t } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  const { data } = useAssessmentHistory(kind);
  const items = data?.items ?? [];
  const scoring = items.find(({ status }) => status === "scoring");
  useScoringWatch(kind, scoring?.sessionId);
  if (items.length === 0) return null;

  const points = items
    .filter(({ status, band }) => status === "completed" && band)
    .map((item) => ({ band: item.band, at: timeOf(item) }))
    .reverse();
  return (
    <AppCard style={styles.card}>
      <Text weight="semibold" accessibilityRole="header">
        {t("assessment_history_title")}
      </Text>
      <View style={isPhone ? styles.column : styles.row}>
        {points.length > 1 ? (
          <View style={!isPhone && styles.half}>
            <BandTrendChart points={points} />
          </View>
        ) : null}
        <View style={!isPhone && styles.half}>
          {items.map((item, place) => (
            <HistoryEntry key={item.sessionId} item={item} isFirst={place === 0} onView={onView} />
          ))}
        </View>
      </View>
      {scoring ? (
        <Text size="sm" color="textSecondary" lineFactor={1.45}>
          {t("assessment_history_scoring_hint")}
        </Text>
      ) : null}
    </AppCard>
  );
}

interface HistoryEntryProps {
  item: AssessmentHistoryItem;
  isFirst: boolean;
  onView: (sessionId: AssessmentId) => void;
}

function HistoryEntry({ item, isFirst, onView }: HistoryEntryProps) {
  const { locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const isCompleted = item.status === "completed";
  const row = [styles.entry, !isFirst && styles.divider];
  const time = formatMoment(timeOf(item), locale, { month: "short", day: "numeric", ...CLOCK });
  const content = (
    <>
      <ControlText style={styles.time}>{time}</ControlText>
      <View style={styles.outcome}>
        <Outcome item={item} />
      </View>
      {isCompleted ? <ChevronRight size={18} color={colors.textTertiary} /> : null}
    </>
  );
  if (!isCompleted) return <View style={row}>{content}</View>;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      onPress={() => onView(item.sessionId)}
      style={dimsWhenPressed(row)}
    >
      {content}
    </AnalyticsPressable>
  );
}

function Outcome({ item: { status, band } }: { item: AssessmentHistoryItem }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  if (status === "scoring") {
    return (
      <>
        <Spinner size="small" />
        <Text size="sm" color="textSecondary">
          {t("assessment_history_status_scoring")}
        </Text>
      </>
    );
  }
  if (status === "failed") {
    return (
      <Text size="sm" color="dangerText">
        {t("assessment_history_status_failed")}
      </Text>
    );
  }
  return (
    <View style={styles.chip}>
      <ControlText style={styles.band}>{bandLabel(band)}</ControlText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 20 },
  column: { gap: 12 },
  row: { flexDirection: "row", alignItems: "flex-start", gap: spacing.lg },
  half: { flex: 1 },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    entry: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 12 },
    divider: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    time: { width: 132, fontSize: typography.fontSize.sm, color: colors.textSecondary },
    outcome: { flex: 1, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    chip: {
      paddingHorizontal: 10,
      paddingVertical: 3,
      borderRadius: radius.full,
      backgroundColor: colors.successSubtle,
    },
    band: { fontSize: typography.fontSize.sm, fontWeight: "700", color: colors.successText },
  });
