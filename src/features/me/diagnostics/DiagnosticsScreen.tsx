/*
 * Shows the diagnostics log of the app and what can be done with it: upload, export, clear, and a
 * look at the audio layer. The entries and storage figures come from useDiagnosticsLog; its
 * refresh is handed to useLogSharing and is also called here after a clear. The audio snapshot is
 * the screen's own state, taken on focus or by the button. Once useLogSharing holds a report, a
 * card appears with its id, its address and a way to share it.
 */
import { useIsFocused, useNavigation } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { clearAppDiagnostics } from "@/services/diagnostics/log";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Text } from "@/ui/controls/Text";
import { CodeText } from "@/ui/LogRow";
import { Screen } from "@/ui/Screen";
import { type AudioSnapshot, takeAudioSnapshot } from "./audioSnapshot";
import { DiagnosticRow } from "./DiagnosticRow";
import { useDiagnosticsLog } from "./useDiagnosticsLog";
import { useLogSharing } from "./useLogSharing";

/**
 * The most rows drawn: of 120 entries the first 50 appear. They are rendered all at once and not
 * in a virtual list, so a higher number makes each render dearer.
 */
const SHOWN_ENTRIES = 50;

export function DiagnosticsScreen() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const styles = useThemedStyles(createStyles);
  const isFocused = useIsFocused();
  const { entries, storage, refresh } = useDiagnosticsLog();
  // Uploading and exporting have a flag each, so a running upload changes and disables its own
  // button and leaves the export button as it is.
  const { isLoggedIn, isExporting, isUploading, report, exportLogs, uploadLogs, shareReport } =
    useLogSharing(refresh);
  // Null before the first snapshot has arrived and again after a clear; the card then has no
  // footer.
  const [audio, setAudio] = useState<AudioSnapshot | null>(null);

  // Needs no catch for a failing player: takeAudioSnapshot turns that into a record with an
  // `error`, and a missing player into `{ available: false }`. Both are shown as JSON like any
  // other snapshot.
  const refreshAudio = async () => setAudio(await takeAudioSnapshot());

  // Hangs on the focus and not on the mount, because a screen can stay mounted beneath another one
  // and would miss the return to it. The effect also runs when the focus is lost, hence the
  // condition.
  useEffect(() => {
    if (isFocused) refreshAudio();
  }, [isFocused]);

  // Only asks. The work is in `clear`, which runs when the destructive button of the alert is
  // pressed; cancel has no handler and leaves everything as it was.
  function confirmClear() {
    // The order matters: the snapshot leaves the screen at once, then the log is cleared, and only
    // after that is it read again. A refresh before the await is over could bring back entries
    // that are just being removed.
    const clear = async () => {
      setAudio(null);
      await clearAppDiagnostics();
      refresh();
    };
    showAlert(t("diagnostics_clear_title"), t("diagnostics_clear_confirm"), [
      { text: t("core_cancel"), style: "cancel" },
      { text: t("diagnostics_clear_action"), style: "destructive", onPress: clear },
    ]);
  }

  // The rows at the end are keyed by time and sequence number together, as two entries may share a
  // timestamp. Each row keeps its own open state, so a key by position would hand that state to
  // another entry when the list shifts.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <Text size="sm" color="textSecondary" lineFactor={1.5}>
        {t("diagnostics_description")}
      </Text>
      {IS_DEBUG_ENABLED ? (
        <AppButton variant="secondary" title="控件排版回归" onPress={() => navigate("DebugTypography")} />
      ) : null}

      <Section title={t("diagnostics_collection_title")}>
        <AppCard style={styles.rows}>
          <SettingsItem
            title={t("diagnostics_baseline_title")}
            description={t("diagnostics_baseline_desc")}
            rightElement={
              <Text size="sm" weight="bold" color="successText">
                {t("diagnostics_active")}
              </Text>
            }
          />
          <InfoRow
            label={t("diagnostics_storage")}
            value={`${storage.sizeKb} KB · ${storage.fileCount}`}
            divider
          />
        </AppCard>
      </Section>

      <Section title={t("diagnostics_audio_title")}>
        <AppCard style={styles.rows}>
          <SettingsItem
            title={t("diagnostics_audio_snapshot")}
            description={t("diagnostics_audio_snapshot_desc")}
            rightElement={
              <AppButton
                variant="ghost"
                title={t("diagnostics_refresh")}
                onPress={refreshAudio}
                containerStyle={styles.rowButton}
              />
            }
            footer={audio ? <CodeText>{JSON.stringify(audio, null, 2)}</CodeText> : null}
          />
        </AppCard>
      </Section>

      <Section title={t("diagnostics_actions_title")}>
        <View style={styles.actions}>
          <AppButton
            title={t(isUploading ? "diagnostics_uploading" : "diagnostics_upload")}
            disabled={isUploading}
            onPress={uploadLogs}
          />
          <AppButton
            variant="secondary"
            title={t(isExporting ? "diagnostics_exporting" : "diagnostics_export")}
            disabled={isExporting}
            onPress={exportLogs}
          />
          <AppButton variant="ghost" title={t("diagnostics_clear_action")} onPress={confirmClear} />
        </View>
        {isLoggedIn ? null : <FinePrint>{t("diagnostics_upload_login_desc")}</FinePrint>}
      </Section>

      {report ? (
        <AppCard style={styles.rows}>
          <InfoRow label={t("diagnostics_report_id")} value={report.reportId} />
          <Text size="xs" color="accent" selectable>
            {report.publicUrl}
          </Text>
          <AppButton
            variant="ghost"
            title={t("diagnostics_share_upload")}
            onPress={() => shareReport(report)}
          />
        </AppCard>
      ) : null}
      <FinePrint>{t("diagnostics_privacy_notice")}</FinePrint>

      <Section title={t("diagnostics_recent_title")}>
        {entries.length === 0 ? (
          <Text color="textSecondary" align="center">
            {t("diagnostics_empty")}
          </Text>
        ) : (
          entries
            .slice(0, SHOWN_ENTRIES)
            .map((entry) => <DiagnosticRow key={`${entry.ts}-${entry.seq}`} entry={entry} />)
        )}
      </Section>
    </Screen>
  );
}

/**
 * The value can be selected, which lets a user copy a report id from here. The divider is a line
 * above the row, so it is off by default and set for a row that follows another.
 */
function InfoRow({ label, value, divider = false }: { label: string; value: string; divider?: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.infoRow, divider && styles.divider]}>
      <Text>{label}</Text>
      <Text color="textSecondary" selectable style={styles.infoValue}>
        {value}
      </Text>
    </View>
  );
}

/**
 * Takes a single string, not nested elements, so the small print keeps one size, colour and line
 * height wherever it stands.
 */
function FinePrint({ children }: { children: string }) {
  return (
    <Text size="xs" color="textSecondary" lineFactor={1.5}>
      {children}
    </Text>
  );
}

/**
 * infoValue may shrink, so a long value wraps inside its row instead of pushing past the edge.
 * rowButton drops its side padding to end level with the row, while MIN_TOUCH_SIZE keeps it high
 * enough to hit.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { paddingTop: spacing.md, paddingBottom: spacing.xl, gap: spacing.lg },
    rows: { paddingVertical: spacing.xs },
    rowButton: { minHeight: MIN_TOUCH_SIZE, paddingHorizontal: 0 },
    actions: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    infoRow: {
      flexDirection: "row",
      alignItems: "baseline",
      justifyContent: "space-between",
      gap: spacing.md,
      paddingVertical: 12,
    },
    infoValue: { flexShrink: 1, textAlign: "right" },
    divider: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  });
