import Mic from "lucide-react-native/icons/mic";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MAX_RECORDING_MS } from "@/audio/recorder/recorderOptions";
import { heldProps } from "@/platform/touch/held";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Spinner } from "@/ui/controls/Spinner";
import { PttWaveBars } from "./PttWaveBars";

export interface TalkButtonProps {
  /** "recording" from the press on, until the learner lets go. */
  dockState: "recording" | "idle";
  recordingDurationMs: number;
  onMicPressIn: () => void;
  onMicPressOut: () => void;
  /** It takes no presses. */
  voiceDisabled?: boolean;
  /** What was said last is still on its way. */
  voiceProcessing?: boolean;
  /** The microphone is forbidden: it looks disabled, and a press tells why. */
  voiceBlocked?: boolean;
  labels: {
    voiceIdleHint: string;
    voiceProcessingHint: string;
    voiceReleaseHint: string;
    voiceCountdownRemaining: string;
  };
}

/** Warns of the end of a recording. */
const COUNTDOWN_S = 5;

/** 0 while there is time enough. */
export function countdownSeconds(recordingDurationMs: number): number {
  const remaining = Math.ceil((MAX_RECORDING_MS - recordingDurationMs) / 1000);
  return remaining >= 1 && remaining <= COUNTDOWN_S ? remaining : 0;
}

/** Listens for as long as it is held. */
export function TalkButton({
  dockState,
  recordingDurationMs,
  onMicPressIn,
  onMicPressOut,
  voiceDisabled = false,
  voiceProcessing = false,
  voiceBlocked = false,
  labels,
}: TalkButtonProps) {
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const isRecording = dockState === "recording";
  const isGrey = voiceDisabled || voiceBlocked;
  const secondsLeft = isRecording ? countdownSeconds(recordingDurationMs) : 0;
  const label = isRecording
    ? labels.voiceReleaseHint
    : voiceProcessing
      ? labels.voiceProcessingHint
      : labels.voiceIdleHint;

  return (
    <AnalyticsPressable
      {...heldProps({
        onPressIn: onMicPressIn,
        onPressOut: onMicPressOut,
        onActivate() {
          if (!isRecording) onMicPressIn();
          // A press that tells why the microphone is forbidden does so at its end.
          if (isRecording || voiceBlocked) onMicPressOut();
        },
      })}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: voiceDisabled, busy: voiceProcessing }}
      disabled={voiceDisabled}
      // A finger that wanders off while one talks has not let go.
      pressRetentionOffset={1000}
      style={[
        styles.button,
        { height: isPhone ? 52 : 56, backgroundColor: isGrey ? colors.gray300 : colors.accent },
        !isGrey && (isRecording ? ringsOf(colors.accent) : shadowOf(colors.accentDark)),
      ]}
    >
      {/* Browsers lose a finger whose first target goes away: it must be the button, not what it shows. */}
      <View style={styles.content}>
        {isRecording ? (
          <>
            <PttWaveBars color={colors.onAccent} height={isPhone ? 22 : 24} style={styles.wave} />
            {secondsLeft > 0 ? (
              <ControlText style={[styles.label, { color: colors.onAccent }]}>
                {labels.voiceCountdownRemaining.replace("{sec}", String(secondsLeft))}
              </ControlText>
            ) : null}
          </>
        ) : voiceProcessing ? (
          <Spinner color="onAccent" />
        ) : (
          <View style={styles.idle}>
            <Mic size={20} strokeWidth={2.2} color={colors.onAccent} />
            <ControlText numberOfLines={1} style={[styles.label, { color: colors.onAccent }]}>
              {labels.voiceIdleHint}
            </ControlText>
          </View>
        )}
      </View>
    </AnalyticsPressable>
  );
}

const ringsOf = (accent: string): ViewStyle => ({
  boxShadow: `0 0 0 6px ${accent}47, 0 0 0 14px ${accent}1F`,
});
const shadowOf = (color: string): ViewStyle => ({ boxShadow: `0 4px 12px ${color}40` });

const styles = StyleSheet.create({
  button: {
    flex: 1,
    maxWidth: 480,
    justifyContent: "center",
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    userSelect: "none",
  },
  content: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: spacing.sm,
    pointerEvents: "none",
  },
  wave: { flex: 1 },
  idle: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  label: { fontSize: 16, fontWeight: "600" },
});
