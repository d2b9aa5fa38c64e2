/*
 * Draws the diagnostics log as a scrolling list beneath a toolbar that stays put. The entries come
 * straight from the debugLog store through a subscription, so a new entry or a clearing redraws
 * the screen and no second copy has to be kept in step. Exporting and clearing go through the
 * helpers shared with the voice trace screen, and the only local state is which row is unfolded.
 */
import { useState, useSyncExternalStore } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { showAlert } from "@/platform/alerts";
import {
  clearDebugLog,
  formatDebugLogForExport,
  getDebugLogEntries,
  subscribeDebugLog,
} from "@/services/diagnostics/debugLog";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { LogRow } from "@/ui/LogRow";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { confirmClearing, exportLog, LogToolbar } from "./LogToolbar";

/** Every failed request and every error that nobody caught, the newest first. */
export function DebugErrorLogScreen() {
  const { colors } = useTheme();
  // The bottom inset is added to the scroll content's padding and not to the frame, so the last
  // row can be scrolled clear of the system's bottom bar.
  const { bottom } = useSafeAreaInsets();
  // React compares snapshots by identity: getDebugLogEntries has to return the same array until
  // the log changes, or the screen would render without end.
  const entries = useSyncExternalStore(subscribeDebugLog, getDebugLogEntries);
  // An id and not an index, so the same entry stays open when others are added around it. One
  // value means one open row: with 7 open, a tap on 9 leaves only 9 open, and a second tap on 9
  // sets undefined.
  const [openId, setOpenId] = useState<number>();

  function exportEntries() {
    // An empty log stops here with a notice, before a file is made. The promise can be dropped
    // with void because exportLog turns a rejection into an alert itself.
    if (entries.length === 0) showAlert("无日志", "当前没有可导出的错误日志");
    else void exportLog("error-log", "log", formatDebugLogForExport());
  }

  return (
    <Screen bleed={["bottom"]}>
      <View style={[styles.head, { borderBottomColor: colors.border }]}>
        <PageContainer inset>
          <LogToolbar
            count={`${entries.length} 条`}
            exportTitle="导出"
            onExport={exportEntries}
            onClear={() => confirmClearing("清空日志", "确认清空所有错误日志？", clearDebugLog)}
          />
        </PageContainer>
      </View>
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + spacing.xl }}>
        <PageContainer inset style={styles.list}>
          {entries.length === 0 ? (
            <Text color="textSecondary" align="center" style={styles.empty}>
              暂无错误。API 失败与全局未捕获异常会自动出现在此。
            </Text>
          ) : null}
          {entries.map(({ id, at, level, source, message, detail }) => (
            <LogRow
              key={id}
              badge={source}
              badgeColors={{
                fill: level === "error" ? colors.danger : colors.accent,
                ink: colors.surface,
              }}
              at={at}
              title={message}
              numberOfLines={2}
              isOpen={id === openId}
              onPress={() => setOpenId(id === openId ? undefined : id)}
              detail={detail}
            />
          ))}
        </PageContainer>
      </ScrollView>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { borderBottomWidth: StyleSheet.hairlineWidth },
  list: { gap: spacing.sm, paddingTop: spacing.md },
  empty: { paddingVertical: spacing.xl },
});
