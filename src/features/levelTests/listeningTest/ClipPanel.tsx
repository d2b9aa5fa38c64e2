import Volume2 from "lucide-react-native/icons/volume-2";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { formatClock } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import type { useClip } from "./useClip";

interface ClipPanelProps {
  clip: ReturnType<typeof useClip>;
  hasSound: boolean;
}

/** All that sounds: the button, how often it may still be pressed, and how far the clip is. */
export function ClipPanel({ clip, hasSound }: ClipPanelProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPlaying, playsLeft, position, duration } = clip;
  const isInert = isPlaying || playsLeft === 0;
  const ink = isInert ? colors.textSecondary : colors.textInverse;
  const labels = [t("assessment_listening_play"), t("assessment_listening_playing")];
  const [longest] = [...labels].sort((one, other) => other.length - one.length);
  const clock = (seconds: number) => formatClock(Math.max(0, Math.floor(seconds)));
  return (
    <View style={styles.panel}>
      <View style={styles.line}>
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t(isPlaying ? "assessment_listening_playing" : "assessment_listening_play")}
          accessibilityState={{ disabled: isInert || !hasSound }}
          disabled={isInert || !hasSound}
          onPress={clip.play}
          style={dimsWhenPressed([styles.button, isInert && styles.inert])}
        >
          <Volume2 size={22} color={ink} />
          <View>
            {/* The button keeps the width of the longer label. */}
            <ControlText aria-hidden style={[styles.label, styles.room]}>
              {longest}
            </ControlText>
            <ControlText style={[styles.label, styles.shown, { color: ink }]}>
              {t(isPlaying ? "assessment_listening_playing" : "assessment_listening_play")}
            </ControlText>
          </View>
        </AnalyticsPressable>
        <Text size="sm" weight="semibold" color="accentDark" style={styles.left}>
          {playsLeft > 0
            ? t("assessment_listening_play_left", { n: playsLeft })
            : t("assessment_listening_play_done")}
        </Text>
      </View>
      <View style={styles.line}>
        <ProgressBar
          percent={duration > 0 ? (position / duration) * 100 : 0}
          trackColor="accentLight"
          delay={null}
          style={styles.bar}
        />
        <Text size="xs" weight="semibold" color="accentDark" style={styles.time}>
          {`${clock(position)} / ${duration > 0 ? clock(duration) : "--:--"}`}
        </Text>
      </View>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    panel: {
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.accentSubtle,
    },
    line: { flexDirection: "row", alignItems: "center", gap: 14 },
    button: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 20,
      borderRadius: radius.full,
      backgroundColor: colors.accent,
    },
    inert: { backgroundColor: colors.border },
    label: { fontSize: typography.fontSize.md, fontWeight: typography.fontWeight.bold, textAlign: "center" },
    room: { opacity: 0 },
    shown: { position: "absolute", right: 0, left: 0 },
    left: { flex: 1 },
    bar: { flex: 1 },
    time: { minWidth: 76, textAlign: "right", fontVariant: ["tabular-nums"] },
  });
