/*
 * Lays out a running call: the waveform, the latest words of both sides, any error, and the
 * controls. The session supplies sound levels, turns and errors, while the screen hook turns
 * session and route parameters into what may be shown and done. While the call has not ended there
 * are a hang-up button and a way back; afterwards the ending overlay takes the place of both.
 */
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { CallDurationText } from "@/features/call/CallDurationText";
import { useVoiceImmersiveColors } from "@/features/call/immersivePalette";
import type { RealtimeSessionHandle } from "@/features/call/session/callHandle";
import { MobileWaveformVisualizer } from "@/features/call/wave/MobileWaveformVisualizer";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { CallEndedOverlay } from "./CallEndedOverlay";
import { CallErrorSurface } from "./CallErrorSurface";
import { CallBackButton } from "./CallHeader";
import { subtitleTurns } from "./subtitleTurns";
import { useCallScreen } from "./useCallScreen";

interface CallViewProps {
  session: RealtimeSessionHandle;
  personaKey: string;
  params: NonNullable<RootRoutes["VoiceRealtime"]>;
}

export function CallView({ session, params }: CallViewProps) {
  const { t } = useMobileCoreI18n();
  const palette = useVoiceImmersiveColors();
  const { top, bottom } = useSafeAreaInsets();
  // Retrying, leaving, going back and hanging up all come from this one hook, so the buttons below
  // hold no rules of their own.
  const call = useCallScreen(session, params);
  const { end, visualState } = call;
  // Only the last turn is shown. Before anyone has spoken it is undefined, and both texts stay
  // empty.
  const turn = subtitleTurns(session).at(-1);

  return (
    <View style={[styles.stage, { backgroundColor: palette.background, paddingBottom: bottom + spacing.lg }]}>
      <View style={styles.column}>
        {!call.isConnecting && (
          <MobileWaveformVisualizer
            sessionState={visualState}
            getPlaybackRms={session.getPlaybackRms}
            getAudioPlayedMs={session.getAudioPlayedMs}
          />
        )}
        <Text style={{ color: palette.userText }}>{turn?.userText}</Text>
        <Text size="lg" style={{ color: palette.textPrimary }}>
          {turn?.aiText}
        </Text>
        <CallErrorSurface
          error={session.error}
          errorKind={session.errorKind}
          inviteError={call.inviteError}
          canRetry={call.canRetryInvite}
          onRetry={call.retryInvite}
          onBack={call.leave}
        />
      </View>
      {end === "none" ? (
        <>
          <AppButton title={t("core_voice_hangup_hold_tip")} onPress={call.hangUp} />
          <CallBackButton onPress={call.goBack} />
        </>
      ) : (
        <CallEndedOverlay end={end} iconSize={34} plateSize={72} titleSize={22} />
      )}
      {session.inCall && !call.isConnecting && (
        <View style={[styles.timer, { top: top + spacing.sm }]}>
          <CallDurationText active style={{ color: palette.timer }} />
        </View>
      )}
    </View>
  );
}

/**
 * The timer spans the full width to centre its text, at the same height as the back button. It has
 * to let touches through, or it could take the taps meant for what lies under it.
 */
const styles = StyleSheet.create({
  stage: { ...StyleSheet.absoluteFill, paddingHorizontal: spacing.lg },
  column: { flex: 1, justifyContent: "center", gap: spacing.md },
  timer: { position: "absolute", left: 0, right: 0, alignItems: "center", pointerEvents: "none" },
});
