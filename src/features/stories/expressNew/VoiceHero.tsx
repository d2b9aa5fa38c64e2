/*
 * Draws the card of the voice flow, with a different body for each phase of the recording: start
 * button, running clock, two waiting states and a short summary. It keeps no state of its own:
 * phase, volume and times come in through voice, and presses go back out through voice.capture,
 * whose effect is seen when the hook delivers a new phase. The transcript itself is not shown here
 * but by the component that owns the hook.
 */
import AudioLines from "lucide-react-native/icons/audio-lines";
import CircleCheck from "lucide-react-native/icons/circle-check";
import Square from "lucide-react-native/icons/square";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MobileWaveformVisualizer } from "@/features/talk/call/wave/MobileWaveformVisualizer";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { formatMmSs } from "./formatMmSs";
import type { useVoiceCapture } from "./useVoiceCapture";
import { LONGEST_TAKE_MS } from "./voiceCapture";

interface VoiceHeroProps {
  hint: string;
  spokenLanguageLabel: string;
  submitting: boolean;
  /**
   * The whole result of the hook, typed from the hook itself, so a field renamed there fails to
   * compile here. The parent calls the hook and passes the result down; a second call here would
   * not share the parent's recording.
   */
  voice: ReturnType<typeof useVoiceCapture>;
}

/** The card with the record button, and with what becomes of the recording. */
export function VoiceHero({ hint, spokenLanguageLabel, submitting, voice }: VoiceHeroProps) {
  const styles = useThemedStyles(createStyles);
  // In review the card gives up its minimum height of 480 and its flexible growth, and the hint
  // shrinks from lg to md, which leaves room for the transcript field and the options below it.
  const isTall = voice.phase !== "review";
  return (
    <View style={[styles.card, isTall && styles.tall]}>
      {spokenLanguageLabel ? (
        <View style={styles.language}>
          <Text size="xs" weight="semibold" color="gray500">
            {spokenLanguageLabel}
          </Text>
        </View>
      ) : null}
      {hint ? (
        <Text
          size={isTall ? "lg" : "md"}
          weight="semibold"
          align="center"
          lineFactor={1.4}
          style={styles.hint}
        >
          {hint}
        </Text>
      ) : null}
      <PhaseBody submitting={submitting} voice={voice} />
    </View>
  );
}

/**
 * Returns fragments in several phases, so that the pieces become direct children of the card and
 * take its centring and its gap of 12.
 */
function PhaseBody({ submitting, voice }: Pick<VoiceHeroProps, "submitting" | "voice">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The values are a snapshot for this render, while capture holds the actions. Those that return
  // a promise are called with void, so nothing here waits for them or handles their result.
  const { capture, phase, micVolume, elapsedMs, durationMs, isBlocked } = voice;

  // There is no default branch: a phase added to the hook needs its own case here, or the card has
  // no body for it.
  switch (phase) {
    // A blocked microphone only dims the button. It stays pressable, so a press still reaches
    // capture.start, whereas submitting both dims and disables it. The visible caption is hidden
    // from screen readers because the button already carries the same words as its label.
    case "idle":
      return (
        <>
          <View style={styles.middle}>
            <OrvoPicture name="caller" size={176} />
          </View>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("express_voice_record_start")}
            accessibilityState={{ disabled: submitting }}
            disabled={submitting}
            onPress={() => void capture.start()}
            style={dimsWhenPressed([styles.record, (submitting || isBlocked) && styles.inert])}
          >
            <AudioLines size={36} color={colors.onAccent} />
          </AnalyticsPressable>
          <View style={styles.captions}>
            <Text weight="semibold" aria-hidden>
              {t("express_voice_record_start")}
            </Text>
            <Text size="sm" color="gray500" align="center">
              {t("express_voice_idle_subhint")}
            </Text>
          </View>
        </>
      );
    // The clock sets the elapsed time beside the longest take allowed. Both are cut to whole
    // seconds, so 61900 ms counts as 61 seconds and the next one appears at 62000 ms. The limit is
    // only displayed here; nothing in this component stops the recording when it is reached.
    case "recording":
      return (
        <>
          <View style={styles.wave}>
            <MobileWaveformVisualizer sessionState="listening" volume={micVolume} />
          </View>
          <Text size="xxl" weight="bold" style={styles.time}>
            {formatMmSs(elapsedMs)}
            <Text color="gray500">{` / ${formatMmSs(LONGEST_TAKE_MS)}`}</Text>
          </Text>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("express_voice_record_stop")}
            onPress={() => void capture.stop()}
            style={dimsWhenPressed(styles.stop)}
          >
            <Square size={24} color={colors.onAccent} fill={colors.onAccent} />
          </AnalyticsPressable>
          <View style={styles.captions}>
            <Text weight="semibold" aria-hidden>
              {t("express_voice_record_stop")}
            </Text>
          </View>
        </>
      );
    // Offers no button, so the learner can neither stop a second time nor reset while the
    // recording is being closed.
    case "stopping":
      return (
        <View style={styles.middle}>
          <Spinner size="large" />
          <Text color="gray500">{t("express_voice_stopping")}</Text>
        </View>
      );
    // The wave gets a fixed volume of 0, since it shows waiting here and not the microphone level.
    // Cancelling calls capture.reset, the same action that the re-record pill uses in review.
    case "transcribing":
      return (
        <>
          <View style={styles.wave}>
            <MobileWaveformVisualizer sessionState="thinking" volume={0} />
          </View>
          <Text color="gray500" accessibilityLiveRegion="polite">
            {t("express_voice_transcribing")}
          </Text>
          <AnalyticsPressable
            accessibilityRole="button"
            onPress={capture.reset}
            style={dimsWhenPressed(styles.cancel)}
          >
            <Text weight="medium">{t("express_voice_cancel")}</Text>
          </AnalyticsPressable>
        </>
      );
    // The length is left out when it is 0 instead of being shown as an empty take. A take of 999
    // ms does pass the test, yet is floored to 0 seconds.
    case "review":
      return (
        <View style={styles.done}>
          <CircleCheck size={20} color={colors.accent} />
          <Text size="sm" weight="semibold" style={styles.doneLabel}>
            {t("express_voice_transcript_label")}
          </Text>
          {durationMs > 0 ? (
            <Text size="sm" color="gray500">
              {formatMmSs(durationMs)}
            </Text>
          ) : null}
        </View>
      );
  }
}

/**
 * Both round buttons have a radius of half their width (44 of 88, 36 of 72), so size and radius
 * must change together. Their rings are shadows spread by 10, which take no space in the layout;
 * the stop button's top margin of 10 makes room for its ring. The suffix 26 is a hexadecimal
 * alpha, 38 of 255 or about 15 percent, and works only while colors.danger is a six-digit hex
 * colour. Tabular digits keep the clock from shifting sideways as it counts.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      alignItems: "center",
      gap: 12,
      paddingVertical: spacing.lg,
      borderRadius: radius.xl,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
      overflow: "hidden",
    },
    tall: { flexGrow: 1, minHeight: 480 },
    language: {
      paddingVertical: 6,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    hint: { maxWidth: 320, paddingHorizontal: spacing.md },
    middle: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 12 },
    wave: { flexGrow: 1, alignSelf: "stretch", justifyContent: "center" },
    time: { fontVariant: ["tabular-nums"] },
    record: {
      width: 88,
      height: 88,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 44,
      backgroundColor: colors.accent,
      boxShadow: `0 0 0 10px ${colors.accentSubtle}`,
    },
    stop: {
      width: 72,
      height: 72,
      marginTop: 10,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 36,
      backgroundColor: colors.danger,
      boxShadow: `0 0 0 10px ${colors.danger}26`,
    },
    inert: { opacity: 0.5 },
    captions: { alignItems: "center", gap: spacing.xs, marginTop: 14, paddingHorizontal: spacing.md },
    cancel: {
      minHeight: 44,
      justifyContent: "center",
      marginVertical: spacing.md,
      paddingHorizontal: spacing.lg,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    done: { flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingHorizontal: spacing.md },
    doneLabel: { flexShrink: 1 },
  });
