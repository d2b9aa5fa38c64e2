import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { AppButton } from "@/ui/controls/AppButton";

interface ReportActionsProps {
  onBack: () => void;
  /** What a new result leads to. */
  onward?: { title: string; onPress: () => void };
}

/** The ways out of a report. */
export function ReportActions({ onBack, onward }: ReportActionsProps) {
  const { t } = useMobileCoreI18n();
  // Both are as high as the one with more lines.
  const shape = { style: styles.button, containerStyle: styles.body };
  return (
    <View style={styles.row}>
      <AppButton {...shape} title={t("assessment_result_back")} variant="secondary" onPress={onBack} />
      {onward ? <AppButton {...shape} {...onward} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 12 },
  button: { flex: 1 },
  body: { flexGrow: 1 },
});
