/*
 * Pins the input bar to the bottom of the chat, lifts it above the keyboard and turns the
 * session's state into the bar's props. Voice presses go through the press-to-talk hook, typed
 * text goes straight to the session's draft and send functions. The flags for talking, locked and
 * empty are worked out once and decide the glow, the recording state and what is disabled. The
 * measured height goes up to the parent, which reserves that much room under the list.
 */
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { DockGround } from "./DockGround";
import { PracticeInputBar } from "./PracticeInputBar";
import { isReplyInProgress } from "./replyInProgress";
import { usePressToTalk } from "./usePressToTalk";
import { useVoiceInputMode } from "./useVoiceInputMode";

interface PracticeDockProps {
  session: PracticeSessionHandle;
  keyboardHeight: number;
  /** Given while the system keeps the microphone from the app. */
  onMicBlocked?: () => void;
  onVoiceCall: () => void;
  /**
   * Covers the padded panel with its bottom inset, but not the filler under it that is as high as
   * the keyboard. The parent adds keyboardHeight itself, so including it here would count it
   * twice.
   */
  onHeight: (height: number) => void;
}

/** Lies over the lower edge of the chat, or on the keyboard. */
export function PracticeDock(props: PracticeDockProps) {
  const { session, keyboardHeight, onMicBlocked, onVoiceCall, onHeight } = props;
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const insets = useSafeAreaInsets();
  const input = useVoiceInputMode();
  // Spread first onto the input bar, so a prop written out after it wins if the names are the
  // same.
  const press = usePressToTalk(session, onMicBlocked);

  const { isRecording, isPracticeActive, isPracticeConnecting, isVoiceTurnProcessing, textSending } = session;
  // Until the stored mode has been read the dock shows voice, whatever inputMode holds by then.
  const inputMode = input.isHydrated ? input.inputMode : "voice";
  const isTalking = isPracticeActive || isRecording;
  // Locks the text field and its send button while connecting, processing a voice turn or sending.
  // Voice input is disabled by voice processing alone.
  const isLocked = isPracticeConnecting || isVoiceTurnProcessing || textSending;
  // A draft of spaces counts as empty. By itself that disables sending only while practice is
  // active; at other times onSendText drops the press.
  const isEmpty = session.textDraft.trim() === "";
  const isKeyboardShown = keyboardHeight > 0;
  // Light shows only for talking in voice mode with the keyboard down.
  const glows = isTalking && inputMode === "voice" && !isKeyboardShown;
  // Below the controls the safe area is added only while the keyboard is hidden: on a phone with
  // an inset of 34 that makes 46, and with the keyboard shown 12.
  const padding = isPhone ? 12 : 14;

  return (
    <View style={styles.place}>
      <View
        onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
        style={{ padding, paddingBottom: padding + (isKeyboardShown ? 0 : insets.bottom) }}
      >
        <DockGround glows={glows} isPlain={inputMode === "text"} />
        {inputMode === "voice" && isRecording ? (
          <Text weight="semibold" accessibilityLiveRegion="polite" style={styles.hint}>
            {t("core_voice_release_to_send")}
          </Text>
        ) : null}
        <View style={!isPhone && styles.column}>
          <PracticeInputBar
            {...press}
            inputMode={inputMode}
            onSwitchMode={() => {
              // Switching is ignored during a recording or while its turn is processed, so the
              // voice controls are not replaced midway.
              if (!isRecording && !isVoiceTurnProcessing) input.toggleInputMode();
            }}
            dockState={isTalking ? "recording" : "idle"}
            recordingDurationMs={session.recordingDurationMs}
            voiceDisabled={isVoiceTurnProcessing}
            voiceProcessing={isVoiceTurnProcessing}
            voiceBlocked={onMicBlocked !== undefined}
            textDraft={session.textDraft}
            onTextDraftChange={session.setTextDraft}
            onSendText={() => {
              if (!isEmpty) void session.sendText();
            }}
            textSending={textSending}
            textInputLocked={isLocked}
            textSendDisabled={isLocked || isReplyInProgress(session) || (isPracticeActive && isEmpty)}
            onVoiceCall={onVoiceCall}
            labels={{
              voiceIdleHint: t("core_voice_input_dock_idle_hint"),
              voiceProcessingHint: t("core_voice_processing"),
              voiceReleaseHint: t("core_voice_release_to_send"),
              voiceCountdownRemaining: t("voice_recording_countdown_remaining"),
              textPlaceholder: t("core_voice_type_message"),
              textSendLabel: t("voice_text_send"),
              switchToVoice: t("core_voice_input_switched_to_voice"),
              switchToText: t("core_voice_input_switched_to_text"),
              actionVoiceCall: t("core_voice_action_voice_call"),
              textTooLong: t("core_voice_text_too_long"),
            }}
          />
        </View>
      </View>
      <View style={{ height: keyboardHeight, backgroundColor: colors.surface }} />
    </View>
  );
}

/**
 * The hint hangs above the panel out of the layout, so it doesn't change the height reported
 * through onHeight; the parent adds room for it while recording. It lets touches through to the
 * chat beneath.
 */
const styles = StyleSheet.create({
  place: { position: "absolute", right: 0, bottom: 0, left: 0 },
  hint: {
    position: "absolute",
    right: 0,
    bottom: "100%",
    left: 0,
    marginBottom: 10,
    textAlign: "center",
    pointerEvents: "none",
  },
  column: { width: "94%", maxWidth: LAYOUT_MAX_WIDTHS.voiceChat, alignSelf: "center" },
});
