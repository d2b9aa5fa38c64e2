import ChevronLeft from "lucide-react-native/icons/chevron-left";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { MicPermissionNotice } from "@/features/talk/call/MicPermissionNotice";
import type { RealtimeSessionState } from "@/features/talk/call/session/callHandle";
import { VOICE_ERROR_I18N_KEYS } from "@/features/talk/conversation/voiceErrors";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";

interface CallErrorSurfaceProps extends Pick<RealtimeSessionState, "error" | "errorKind"> {
  inviteError: string;
  /** There is an invitation that can be accepted once more. */
  canRetry: boolean;
  onRetry: () => void;
  onBack: () => void;
}

/** What went wrong with the call, and what can be done about it. */
export function CallErrorSurface({ error, errorKind, inviteError, canRetry, ...on }: CallErrorSurfaceProps) {
  const { t } = useMobileCoreI18n();
  const styles = useImmersiveStyles(createStyles);
  const { openSettings } = useMicrophonePermission();
  if (!inviteError && !error) return null;
  const isDenied = !inviteError && errorKind === "mic_denied";
  const known = errorKind && errorKind !== "silent" ? t(VOICE_ERROR_I18N_KEYS[errorKind]) : error;
  return (
    <View style={styles.column}>
      {isDenied ? (
        <MicPermissionNotice tone="immersive" align="center" onOpenSettings={openSettings} />
      ) : (
        <Text style={styles.message} accessibilityRole="alert">
          {inviteError || known}
        </Text>
      )}
      {canRetry && (
        <View style={styles.actions}>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("core_retry")}
            onPress={on.onRetry}
            style={styles.button}
          >
            <ControlText style={styles.retry}>{t("core_retry")}</ControlText>
          </AnalyticsPressable>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("core_voice_back_label")}
            onPress={on.onBack}
            style={styles.button}
          >
            <ChevronLeft size={16} color={styles.back.color} />
          </AnalyticsPressable>
        </View>
      )}
    </View>
  );
}

const createStyles = (palette: VoiceImmersiveColors) => ({
  ...StyleSheet.create({
    column: { alignItems: "center", gap: spacing.sm },
    message: {
      paddingHorizontal: spacing.lg,
      color: palette.dangerText,
      fontSize: typography.fontSize.sm,
      textAlign: "center",
    },
    actions: { flexDirection: "row", gap: spacing.sm },
    button: {
      minWidth: 44,
      minHeight: 36,
      paddingHorizontal: spacing.md,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.sm,
      backgroundColor: palette.danger,
    },
    retry: { color: palette.onDanger, fontSize: typography.fontSize.sm, fontWeight: "600" },
  }),
  back: { color: palette.textPrimary },
});
