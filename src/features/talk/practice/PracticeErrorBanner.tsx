/*
 * Renders the session's current error as an alert in a live region, and nothing while there is
 * none. The session owns that state: a press calls its dismissError, and the banner goes once
 * error is empty again. The kind of error picks the content: a denied microphone gets its own
 * notice with the way to the settings, other kinds get a translated text.
 */
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MicPermissionNotice } from "@/features/talk/call/MicPermissionNotice";
import { VOICE_ERROR_I18N_KEYS } from "@/features/talk/conversation/voiceErrors";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

interface PracticeErrorBannerProps {
  session: PracticeSessionHandle;
  onOpenSettings?: () => void;
}

/** What went wrong, until it is tapped away. */
export function PracticeErrorBanner({ session, onOpenSettings }: PracticeErrorBannerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // With no kind, or with "silent", the text of error itself is shown instead of a translation.
  // After "session_replaced" the banner takes no press, so it cannot be tapped away.
  const { error, errorKind, dismissError } = session;
  // This return must stay below the hooks, since React needs the same hooks on each render.
  if (!error) return null;
  return (
    <LiveView style={styles.place}>
      <AnalyticsPressable
        accessibilityRole="alert"
        disabled={errorKind === "session_replaced"}
        onPress={dismissError}
        style={[styles.banner, { backgroundColor: colors.dangerSubtle }]}
      >
        {errorKind === "mic_denied" ? (
          <MicPermissionNotice onOpenSettings={onOpenSettings} />
        ) : (
          <Text size="sm" color="dangerText" lineFactor={1.5}>
            {errorKind && errorKind !== "silent" ? t(VOICE_ERROR_I18N_KEYS[errorKind]) : error}
          </Text>
        )}
      </AnalyticsPressable>
    </LiveView>
  );
}

const styles = StyleSheet.create({
  place: { paddingHorizontal: 12 },
  banner: {
    width: "100%",
    maxWidth: LAYOUT_MAX_WIDTHS.voiceChat,
    alignSelf: "center",
    marginBottom: spacing.sm,
    paddingVertical: 10,
    paddingHorizontal: spacing.md,
    borderRadius: radius.lg,
  },
});
