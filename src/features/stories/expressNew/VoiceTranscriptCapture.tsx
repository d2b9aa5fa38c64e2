/*
 * Runs the voice flow from recording to submit. It owns the one useVoiceCapture result, lets
 * VoiceHero draw the recording from it, and adds the editable transcript, playback, re-recording
 * and the caller's options once the phase is review. Edits go back into the hook through
 * capture.edit, so the transcript has a single home. Submitting passes the trimmed text to the
 * caller, who builds the order.
 */
import type { LucideIcon } from "lucide-react-native";
import Play from "lucide-react-native/icons/play";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import Square from "lucide-react-native/icons/square";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MicPermissionNotice } from "@/features/talk/call/MicPermissionNotice";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { ErrorBanner, GenerateButton } from "./InputParts";
import { useVoiceCapture } from "./useVoiceCapture";
import { VoiceHero } from "./VoiceHero";

interface VoiceTranscriptCaptureProps {
  hint: string;
  spokenLanguageLabel: string;
  submitting: boolean;
  /**
   * Called with a trimmed transcript that is not empty. The duration is the one the hook holds for
   * the take, and correcting the text here does not alter it.
   */
  onSubmit: (spoken: { transcript: string; durationMs: number }) => void;
  /** What can be chosen before the text is written. */
  reviewExtras: ReactNode;
}

/** Somebody speaks, reads what was understood, and corrects it. */
export function VoiceTranscriptCapture(props: VoiceTranscriptCaptureProps) {
  const { hint, spokenLanguageLabel, submitting, onSubmit, reviewExtras } = props;
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const voice = useVoiceCapture();
  // Error and warning are message keys and are translated during render. The error banner and the
  // microphone notice stand outside the review block, so they can appear in other phases too, for
  // instance when recording could not start.
  const { capture, phase, durationMs, error, warning } = voice;
  // Used for the checks and the submit only. The field shows the untrimmed voice.transcript; fed
  // with this one, it would drop a space typed at the end before the next word could follow.
  const transcript = voice.transcript.trim();

  // An empty transcript is reported through capture.complain, so that this error shares the hook's
  // error state and the one banner with those of the recording.
  function handleGenerate() {
    if (submitting) return;
    if (transcript) onSubmit({ transcript, durationMs });
    else capture.complain("express_voice_transcript_required");
  }

  return (
    <View style={styles.input}>
      <VoiceHero
        hint={hint}
        spokenLanguageLabel={spokenLanguageLabel}
        submitting={submitting}
        voice={voice}
      />
      {phase === "review" ? (
        <>
          <TextField
            multiline
            value={voice.transcript}
            onChangeText={capture.edit}
            editable={!submitting}
            accessibilityLabel={t("express_voice_transcript_label")}
            placeholder={t("express_voice_transcript_placeholder")}
            style={styles.transcript}
          />
          {warning ? (
            <Text size="sm" color="warningText" lineFactor={1.4} accessibilityLiveRegion="polite">
              {t(warning)}
            </Text>
          ) : null}
          <View style={styles.pills}>
            <Pill
              icon={voice.isPlaying ? Square : Play}
              label={t("express_voice_playback_label")}
              disabled={submitting || voice.pcmBytes === 0}
              onPress={() => void capture.toggleListening()}
            />
            <Pill
              icon={RefreshCw}
              label={t("express_voice_rerecord")}
              disabled={submitting}
              onPress={capture.reset}
            />
          </View>
          {reviewExtras}
          <GenerateButton submitting={submitting} disabled={!transcript} onPress={handleGenerate} />
        </>
      ) : null}
      {voice.showsMicNotice ? (
        <LiveView style={styles.notice}>
          <MicPermissionNotice onOpenSettings={voice.openSettings} />
        </LiveView>
      ) : null}
      <ErrorBanner text={error && t(error)} />
    </View>
  );
}

interface PillProps {
  /**
   * A component and not an element, so that the pill sets size and colour itself and the caller
   * can swap Play for Square while the recording is playing.
   */
  icon: LucideIcon;
  label: string;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The icon is renamed with a capital because JSX takes a lower-case tag for a built-in element.
 * Disabled is used three times: it blocks the press, tells screen readers and dims the pill.
 * Playback is disabled this way when there are no recorded bytes to play.
 */
function Pill({ icon: Icon, label, disabled, onPress }: PillProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed([styles.pill, disabled && styles.inert])}
    >
      <Icon size={16} color={colors.accentDark} />
      <Text size="sm" weight="medium" color="accentDark">
        {label}
      </Text>
    </AnalyticsPressable>
  );
}

/**
 * The suffix 40 on the notice's border is a hexadecimal alpha, 64 of 255 or about 25 percent, so
 * colors.danger must be a six-digit hex colour.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    input: { flexGrow: 1, gap: spacing.md },
    transcript: { minHeight: 110 },
    pills: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    pill: {
      minHeight: 40,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    inert: { opacity: 0.5 },
    notice: {
      padding: 12,
      borderWidth: 1,
      borderColor: `${colors.danger}40`,
      borderRadius: 10,
      backgroundColor: colors.dangerSubtle,
    },
  });
