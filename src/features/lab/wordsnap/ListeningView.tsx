/*
 * Shows where a spoken turn stands: getting ready, listening, judging or paused. The voice state
 * chooses label, colour, icon and centrepiece, and Panel puts them in the same places each time.
 * While listening the centre is a ring that empties with the countdown; otherwise it is a grey
 * disc of the same size.
 */
import Mic from "lucide-react-native/icons/mic";
import Pause from "lucide-react-native/icons/pause";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import type { WordSnapVoice } from "@/features/lab/wordsnap/voice/voiceServices";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { WORDSNAP_COUNTDOWN_SECONDS } from "./round";

const RING = 128;
/**
 * With half of the 7 wide stroke the ring reaches 59.5 from the centre, which stays inside the 64
 * of the drawing.
 */
const RING_RADIUS = 56;
/**
 * About 351.9, the full way round. It serves as the dash length, so that one dash covers the whole
 * ring.
 */
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;

export function ListeningView({ voice: { state, transcript, countdownSeconds } }: { voice: WordSnapVoice }) {
  const { colors } = useTheme();
  // States other than listening and preparing are labelled as thinking, though the spinner turns
  // only for judging. The rest show the microphone.
  const isListening = state === "listening";
  return (
    <Panel
      label={
        isListening
          ? "wordsnap_listening"
          : state === "preparing"
            ? "wordsnap_preparing"
            : "wordsnap_thinking"
      }
      color={isListening ? "danger" : "textSecondary"}
      icon={isListening ? <Mic size={16} color={colors.danger} /> : null}
      transcript={transcript}
    >
      {isListening ? (
        <CountdownRing seconds={countdownSeconds} />
      ) : (
        <Disc>
          {state === "judging" ? <Spinner size="large" /> : <Mic size={36} color={colors.textSecondary} />}
        </Disc>
      )}
    </Panel>
  );
}

/**
 * Needs no voice: it passes no transcript, and Panel keeps the empty line.
 */
export function PausedView() {
  const { colors } = useTheme();
  return (
    <Panel label="wordsnap_paused" color="textSecondary">
      <Disc>
        <Pause size={36} color={colors.textSecondary} />
      </Disc>
    </Panel>
  );
}

function CountdownRing({ seconds }: { seconds: number }) {
  const { colors } = useTheme();
  // Held between 0 and the full countdown, since a value outside would push the dash offset beyond
  // the ring.
  const left = Math.min(WORDSNAP_COUNTDOWN_SECONDS, Math.max(0, seconds));
  const ring = { cx: RING / 2, cy: RING / 2, r: RING_RADIUS, fill: "none", strokeWidth: 7 };
  // The offset hides the part that has run out: with half the time left it is about 175.9 of
  // 351.9. An SVG circle starts at the right, so it is turned by -90 degrees to start at the top.
  // At 0 the red circle is left out, so that its round cap cannot stay as a dot. The number does
  // not go below 1, even when the ring is empty.
  return (
    <View style={styles.disc}>
      <View style={StyleSheet.absoluteFill}>
        <Svg width={RING} height={RING} viewBox={`0 0 ${RING} ${RING}`}>
          <Circle {...ring} stroke={colors.gray200} />
          {left > 0 ? (
            <Circle
              {...ring}
              stroke={colors.danger}
              strokeLinecap="round"
              strokeDasharray={RING_LENGTH}
              strokeDashoffset={RING_LENGTH * (1 - left / WORDSNAP_COUNTDOWN_SECONDS)}
              transform={`rotate(-90 ${RING / 2} ${RING / 2})`}
            />
          ) : null}
        </Svg>
      </View>
      <Text weight="bold" color="danger" style={styles.number}>
        {Math.max(1, left)}
      </Text>
    </View>
  );
}

/**
 * Shares its style with the ring, so switching between them does not move the label.
 */
function Disc({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return <View style={[styles.disc, { backgroundColor: colors.gray200 }]}>{children}</View>;
}

interface PanelProps {
  /**
   * A message key, which Panel translates itself; the transcript is shown as it comes.
   */
  label: MessageKey;
  color: keyof ThemeColors;
  icon?: ReactNode;
  /**
   * If it is missing, an empty text takes its place and keeps the line's height.
   */
  transcript?: string;
  children: ReactNode;
}

/** The same places for every state, so that nothing jumps. */
function Panel({ label, color, icon, transcript = "", children }: PanelProps) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.panel}>
      {children}
      <View style={styles.label}>
        {icon}
        <Text size="sm" weight="semibold" color={color}>
          {t(label)}
        </Text>
      </View>
      <Text weight="bold" align="center" numberOfLines={1} adjustsFontSizeToFit style={styles.transcript}>
        {transcript}
      </Text>
    </View>
  );
}

/**
 * The transcript has a fixed height of 38 and one line whose letters shrink to fit, so words
 * coming in do not shift the panel. Tabular figures keep the digits equally wide as the number
 * changes.
 */
const styles = StyleSheet.create({
  panel: { alignItems: "center", gap: 10 },
  disc: {
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    alignItems: "center",
    justifyContent: "center",
  },
  number: { fontSize: 48, lineHeight: 58, fontVariant: ["tabular-nums"] },
  label: { flexDirection: "row", alignItems: "center", gap: 6, marginTop: spacing.xs },
  transcript: { height: 38, fontSize: 28, lineHeight: 38 },
});
