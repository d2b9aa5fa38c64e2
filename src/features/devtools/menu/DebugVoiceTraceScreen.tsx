/*
 * Shows the recorded voice events of one protocol at a time, with a switch for the recording and a
 * card for the log file on disk. Entries and switch both read the voiceTrace store through one
 * subscription; the tab, the open row and the file's size are local. Filtering happens here while
 * rendering, so a change of tab needs nothing from the store. VoiceLogFile has no subscription of
 * its own and is given the values whose change should make it look again.
 */
import { useEffect, useState, useSyncExternalStore } from "react";
import { StyleSheet } from "react-native";
import { showAlert } from "@/platform/alerts";
import {
  getVoiceDebugLogInfo,
  shareVoiceDebugLog,
  type VoiceDebugLogInfo,
} from "@/services/diagnostics/sharing";
import { errorText } from "@/services/errorText";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { LogRow } from "@/ui/LogRow";
import { Screen } from "@/ui/Screen";
import {
  clearVoiceTrace,
  formatVoiceTraceJsonl,
  getVoiceTraceEntries,
  isVoiceTraceEnabled,
  setVoiceTraceEnabled,
  subscribeVoiceTrace,
  type VoiceTraceEntry,
} from "@/voice/trace/voiceTrace";
import { confirmClearing, exportLog, LogToolbar } from "./LogToolbar";
import { Segmented } from "./Segmented";

/**
 * The values must be those that entries carry in protocol, since the filter compares them
 * directly.
 */
const TABS: { value: VoiceTraceEntry["protocol"]; label: string }[] = [
  { value: "sse", label: "对话 SSE" },
  { value: "ws", label: "实时 Chat" },
];

/** What the tutors' server has sent during conversations, the newest first. */
export function DebugVoiceTraceScreen() {
  const { colors } = useTheme();
  const trace = useSyncExternalStore(subscribeVoiceTrace, getVoiceTraceEntries);
  // The switch keeps no state of its own. It moves when the store tells its subscribers and
  // isVoiceTraceEnabled returns a new answer.
  const isOn = useSyncExternalStore(subscribeVoiceTrace, isVoiceTraceEnabled);
  const [protocol, setProtocol] = useState<VoiceTraceEntry["protocol"]>("sse");
  // Not reset by a change of tab: an entry opened under SSE is still open on coming back from the
  // other tab.
  const [openId, setOpenId] = useState<number>();

  // One rule for the list and for the export, so the exported lines are chosen by the tab that is
  // showing. Clearing is not given it.
  const isShown = (entry: VoiceTraceEntry) => entry.protocol === protocol;
  const entries = trace.filter(isShown);

  function exportEntries() {
    // The test is on the filtered entries: with 5 events under SSE and none under the other
    // protocol, exporting from the other tab gives the notice and makes no file.
    if (entries.length === 0) showAlert("无数据", "当前没有可导出的 Voice 事件");
    else void exportLog("voice-trace", "jsonl", formatVoiceTraceJsonl(isShown));
  }

  // Only the open row has its data turned into JSON. Doing so for each row would repeat the work
  // for the whole trace whenever an event comes in.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <AppCard style={styles.rows}>
        <SettingsItem
          title="启用事件跟踪"
          description="开启后记录语音会话的入站事件流"
          rightElement={<Switch label="启用事件跟踪" value={isOn} onValueChange={setVoiceTraceEnabled} />}
        />
      </AppCard>
      <Segmented
        options={TABS}
        value={protocol}
        onChange={setProtocol}
        look={{ track: "gray100", fill: "surface", ink: "accent" }}
      />
      <LogToolbar
        count={`${entries.length} 事件`}
        exportTitle="导出 JSONL"
        onExport={exportEntries}
        onClear={() => confirmClearing("清空跟踪", "确认清空当前 Voice 事件缓冲？", clearVoiceTrace)}
      />
      {entries.length === 0 ? (
        <Text color="textSecondary" align="center" style={styles.empty}>
          暂无事件。进入语音会话后，入站事件会实时出现在此。
        </Text>
      ) : null}
      {entries.map(({ id, at, dir, summary, data }) => (
        <LogRow
          key={id}
          badge={summary}
          badgeColors={
            dir === "mark"
              ? { fill: colors.gray200, ink: colors.textPrimary }
              : { fill: colors.accent, ink: colors.surface }
          }
          at={at}
          isOpen={id === openId}
          onPress={() => setOpenId(id === openId ? undefined : id)}
          detail={id === openId ? JSON.stringify(data, null, 2) : undefined}
        />
      ))}
      <VoiceLogFile changes={[trace, protocol, openId]} />
    </Screen>
  );
}

/** Nobody tells when the file grows: it is looked at whenever something else on the screen changes. */
function VoiceLogFile({ changes }: { changes: unknown[] }) {
  // Until the first answer arrives, the card reads as if there were no file.
  const [file, setFile] = useState<VoiceDebugLogInfo>({ exists: false, sizeKb: 0 });
  // The caller's array is used as the dependency list itself, so it must keep the same length and
  // order on each render. React compares the elements one by one, so a new array around unchanged
  // values does not read the file's details again. If the look-up fails, the last known size stays
  // on the screen.
  useEffect(() => {
    getVoiceDebugLogInfo().then(setFile, () => {});
  }, changes);

  async function share() {
    try {
      // A false answer means there was nothing to share and gets its own notice; a thrown error
      // goes to the catch below. Both are handled here, so share can be given to onPress as it is.
      if (!(await shareVoiceDebugLog())) showAlert("无日志文件", "voice-debug.log 尚未生成");
    } catch (error) {
      showAlert("分享失败", errorText(error));
    }
  }

  return (
    <Section title="运行日志文件">
      <AppCard style={styles.rows}>
        <SettingsItem
          title="voice-debug.log"
          description={file.exists ? `${file.sizeKb} KB` : "尚未生成"}
          rightElement={
            <AppButton variant="ghost" title="分享" onPress={share} containerStyle={styles.rowButton} />
          }
        />
      </AppCard>
    </Section>
  );
}

/**
 * The share button loses its side padding to line up with the row, but keeps the least touch
 * height.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.sm, paddingTop: spacing.md, paddingBottom: spacing.xl },
  rows: { paddingVertical: spacing.xs },
  rowButton: { minHeight: MIN_TOUCH_SIZE, paddingHorizontal: 0 },
  empty: { paddingVertical: spacing.lg },
});
