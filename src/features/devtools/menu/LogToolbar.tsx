/*
 * Gives the log screens one toolbar and the two actions behind it: writing text to a shared file
 * and asking before a log is emptied. The toolbar itself knows no log and only calls back; the
 * screens connect its callbacks to exportLog and confirmClearing with their own texts.
 */
import { StyleSheet, View } from "react-native";
import { type AlertButton, showAlert } from "@/platform/alerts";
import { exportAndShareText } from "@/services/diagnostics/sharing";
import { errorText } from "@/services/errorText";
import { spacing } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

interface LogToolbarProps {
  /**
   * Finished text with its unit, such as "12 条", since the screens count in different words.
   */
  count: string;
  exportTitle: string;
  onExport: () => void;
  onClear: () => void;
}

/** How much a log holds, and the ways out of it. */
export function LogToolbar({ count, exportTitle, onExport, onClear }: LogToolbarProps) {
  return (
    <View style={styles.bar}>
      <Text size="sm" weight="semibold" color="textSecondary" style={styles.count}>
        {count}
      </Text>
      <AppButton variant="ghost" title={exportTitle} onPress={onExport} containerStyle={styles.button} />
      <AppButton variant="ghost" title="清空" onPress={onClear} containerStyle={styles.button} />
    </View>
  );
}

/** Gives a log to the share sheet as a file that carries the time in its name. */
export function exportLog(name: string, ending: string, text: string): Promise<void> {
  // The milliseconds keep names of successive exports apart: "error-log" and "log" give
  // error-log-1700000000000.log. A failure ends in an alert and the promise still resolves, so
  // callers need no catch.
  return exportAndShareText(`${name}-${Date.now()}.${ending}`, text).catch((error: unknown) =>
    showAlert("导出失败", errorText(error)),
  );
}

/**
 * Nothing is cleared by the call itself. clear runs only from the destructive button; the cancel
 * button has no handler.
 */
export function confirmClearing(title: string, question: string, clear: () => void): void {
  const buttons: AlertButton[] = [
    { text: "取消", style: "cancel" },
    { text: "清空", style: "destructive", onPress: clear },
  ];
  showAlert(title, question, buttons);
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
  count: { flex: 1, fontVariant: ["tabular-nums"] },
  button: { minHeight: MIN_TOUCH_SIZE },
});
