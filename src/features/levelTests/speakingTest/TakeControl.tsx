/*
 * Draws the recording area of the speaking test from a Take and the callbacks of its parent, and
 * keeps no state of its own. The phase decides what is shown: idle without a take gives the
 * microphone, recording and stopping give the stop button in its ring, idle with a take gives
 * playing, handing in and recording again. Stopping and listening go straight to the take, while
 * recording and handing in go through onRecord and onSubmit, so the parent decides what happens
 * there. The status line on top follows the same phase and take.
 */
import Mic from "lucide-react-native/icons/mic";
import Play from "lucide-react-native/icons/play";
import Square from "lucide-react-native/icons/square";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MicPermissionNotice } from "@/features/talk/call/MicPermissionNotice";
import { PttWaveBars } from "@/features/talk/practice/PttWaveBars";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { RecordRing } from "./RecordRing";
import type { Take } from "./useTake";

interface TakeControlProps {
  /**
   * Holds two different things: take.phase is the state of the recorder, take.take the finished
   * answer or null.
   */
  take: Take;
  minSeconds: number;
  maxSeconds: number;
  /**
   * An empty text means no error; the live region stays mounted then, so that a text that appears
   * later can be announced.
   */
  error: string;
  onRecord: () => void;
  onSubmit: () => void;
}

/** In the last seconds the time turns red. */
const HURRY = 10;

/** Records, stops, plays and hands in: one control at a time, where the thumb is. */
export function TakeControl({ take, minSeconds, maxSeconds, error, onRecord, onSubmit }: TakeControlProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { phase, needsPermission } = take;
  const { isLow } = useDeviceClass();
  // Stopping counts as recording here, so the ring and the button stay in place while the device
  // closes. The button is disabled then and shows a spinner; otherwise the microphone would flash
  // up before the take arrives.
  const isRecording = phase !== "idle";
  // The ring takes shares of maxSeconds: with 20 and 60 seconds, a recording of 30 seconds gives
  // 0.5, and enough is 0.33. A blocked microphone is only dimmed, and a press on it still reaches
  // onRecord.
  return (
    <View style={[styles.area, isLow && styles.beside]}>
      <StatusLine take={take} minSeconds={minSeconds} maxSeconds={maxSeconds} />
      {isRecording ? (
        <View style={styles.line}>
          <PttWaveBars color={colors.danger} height={40} style={styles.waves} />
          <RecordRing recorded={take.recordedSeconds / maxSeconds} enough={minSeconds / maxSeconds}>
            <Disc
              label={t("express_voice_record_stop")}
              color="danger"
              disabled={phase === "stopping"}
              onPress={take.stop}
            >
              {phase === "stopping" ? (
                <Spinner color="onAccent" />
              ) : (
                <Square size={28} color={colors.onAccent} fill={colors.onAccent} />
              )}
            </Disc>
          </RecordRing>
          <PttWaveBars color={colors.danger} height={40} style={styles.waves} />
        </View>
      ) : take.take ? (
        <TakeMade take={take} onRecord={onRecord} onSubmit={onSubmit} />
      ) : (
        <View style={take.isBlocked && styles.blocked}>
          <Disc label={t("express_voice_record_start")} color="accent" onPress={onRecord}>
            <Mic size={36} color={colors.onAccent} />
          </Disc>
        </View>
      )}
      <LiveView accessibilityLiveRegion="assertive">
        {error ? (
          <Text size="sm" color="dangerText" align="center" lineFactor={1.45}>
            {error}
          </Text>
        ) : null}
      </LiveView>
      {needsPermission ? <MicPermissionNotice align="center" onOpenSettings={take.openSettings} /> : null}
    </View>
  );
}

function StatusLine({
  take,
  minSeconds,
  maxSeconds,
}: Pick<TakeControlProps, "take" | "minSeconds" | "maxSeconds">) {
  const { t } = useMobileCoreI18n();
  if (take.phase !== "idle") {
    // Rounded down, so that a second counts only when it is over: 19.9 reads 19, which is still
    // too short for a minimum of 20.
    const seconds = Math.floor(take.recordedSeconds);
    // With a limit of 60 the time turns red at 50, since 60 - 50 is 10; at 49 it is not yet red.
    const isHurried = maxSeconds - seconds <= HURRY;
    return (
      <Text weight="semibold" color={isHurried ? "dangerText" : "textPrimary"} style={styles.digits}>
        {t("assessment_speaking_recording", { sec: seconds })}
        <Text color={isHurried ? "dangerText" : "textSecondary"}>{` / ${maxSeconds}s`}</Text>
      </Text>
    );
  }
  // A finished take is rounded to the nearest second, 20,400 ms to 20. Without one the hint names
  // both limits, also after an attempt that was too short.
  return (
    <Text weight={take.take ? "semibold" : "regular"} color={take.take ? "textPrimary" : "textSecondary"}>
      {take.take
        ? t("assessment_speaking_recorded", { sec: Math.round(take.take.durationMs / 1000) })
        : t("assessment_speaking_min_hint", { min: minSeconds, max: maxSeconds })}
    </Text>
  );
}

function TakeMade({ take, onRecord, onSubmit }: Pick<TakeControlProps, "take" | "onRecord" | "onSubmit">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isPhone, isLow } = useDeviceClass();
  // On a phone or a low screen the two buttons stand below each other, submit first. With more
  // room they share a row that runs in reverse, which puts submit at the far end though it stays
  // first in the tree.
  const isNarrow = isPhone || isLow;
  const { isPlaying } = take;
  const Glyph = isPlaying ? Square : Play;
  return (
    <View style={styles.made}>
      <Disc
        label={t(isPlaying ? "express_voice_record_stop" : "assessment_listening_play")}
        color="accent"
        size={56}
        onPress={take.listen}
      >
        <Glyph size={22} color={colors.onAccent} fill={colors.onAccent} />
      </Disc>
      <View style={[styles.ways, !isNarrow && styles.wide]}>
        <AppButton
          title={t("assessment_speaking_submit")}
          onPress={onSubmit}
          style={!isNarrow && styles.way}
        />
        <AppButton
          title={t("assessment_speaking_rerecord")}
          variant="secondary"
          onPress={onRecord}
          style={!isNarrow && styles.way}
        />
      </View>
    </View>
  );
}

interface DiscProps {
  label: string;
  color: keyof ThemeColors;
  size?: number;
  disabled?: boolean;
  onPress: () => void;
  children: ReactNode;
}

function Disc({ label, color, size = 88, disabled, onPress, children }: DiscProps) {
  const { colors } = useTheme();
  // Half the size as radius makes the square a circle: 88 gives 44, 56 gives 28.
  const look = { width: size, height: size, borderRadius: size / 2, backgroundColor: colors[color] };
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed([styles.disc, look], 0.8)}
    >
      {children}
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  area: { alignItems: "center", gap: spacing.md, paddingTop: spacing.sm },
  beside: { flex: 1, paddingTop: 0 },
  line: {
    alignSelf: "stretch",
    flexDirection: "row",
    justifyContent: "center",
    alignItems: "center",
    gap: 8,
  },
  waves: { flex: 1, maxWidth: 110 },
  blocked: { opacity: 0.45 },
  digits: { fontVariant: ["tabular-nums"] },
  made: { alignSelf: "stretch", flexDirection: "row", alignItems: "center", gap: spacing.md },
  ways: { flex: 1, gap: spacing.sm },
  wide: { flexDirection: "row-reverse" },
  way: { flex: 1 },
  disc: { alignItems: "center", justifyContent: "center" },
});
