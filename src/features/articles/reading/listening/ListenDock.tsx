/*
 * Draws the bar over the article that names the current sentence and steps the voice back and
 * forth. It holds no playback state of its own: what it shows comes from the player, and its
 * buttons answer with playFrom, toggle or onExit. One animated value drives both its opacity and
 * its slide. The bar stays mounted while hidden, so it can also slide out, and takes no touches
 * then.
 */
import Pause from "lucide-react-native/icons/pause";
import Play from "lucide-react-native/icons/play";
import SkipBack from "lucide-react-native/icons/skip-back";
import SkipForward from "lucide-react-native/icons/skip-forward";
import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { spring, useAnimatedValue } from "@/ui/motion";
import { Covered } from "@/ui/sheets/Covered";
import type { ReadingPlayerState } from "./player";

interface ListenDockProps {
  visible: boolean;
  player: ReadingPlayerState;
  /**
   * Used for the total in the labels and as the limit of the step forward.
   */
  sentenceCount: number;
  onExit: () => void;
}

/** Where the voice is in the text, and the way to the sentences around. */
export function ListenDock({ visible, player, sentenceCount, onExit }: ListenDockProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  const { currentSentence, isPlaying, isLoading, playFrom, toggle } = player;
  const shown = useSpring(visible);
  // At 0 the bar is 88 points below its place and transparent, at 1 it is in place; halfway, at
  // 0.5, it is 44 points below.
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [88, 0] });

  // The player has -1 while nothing is read. The label then names the first sentence instead of a
  // sentence 0.
  const current = Math.max(0, currentSentence);
  // Indices count from 0, the spoken and shown numbers from 1. The skip buttons use it too, so
  // their labels tell where they lead.
  const nameOf = (index: number) =>
    t("reading_listen_sentence", { current: index + 1, total: sentenceCount });
  // On the first sentence this stays 0, so the button reads that sentence once more.
  const previous = Math.max(0, current - 1);
  // Counts from the raw value, not from the clamped one: before the start, -1 + 1 gives 0, and the
  // button begins with the first sentence rather than the second. On the last of 12, index 11, the
  // limit keeps it at 11.
  const next = Math.min(sentenceCount - 1, currentSentence + 1);
  // A spinner stands in for this icon while the sound loads, but the button can still be pressed
  // then. With no current sentence a press starts at the first one, otherwise it toggles.
  const PlayIcon = isPlaying ? Pause : Play;

  return (
    <Animated.View
      style={[
        styles.dock,
        { bottom: bottom + spacing.md, opacity: shown, transform: [{ translateY }] },
        { pointerEvents: visible ? "auto" : "none" },
      ]}
    >
      <Covered when={!visible}>
        <View style={styles.line}>
          <Text size="sm" weight="medium" color="textSecondary">
            {nameOf(current)}
          </Text>
          <AnalyticsPressable
            accessibilityRole="button"
            hitSlop={10}
            onPress={onExit}
            style={dimsWhenPressed()}
          >
            <ControlText style={styles.exit}>{t("reading_listen_exit")}</ControlText>
          </AnalyticsPressable>
        </View>
        <View style={styles.controls}>
          <IconTouchTarget accessibilityLabel={nameOf(previous)} onPress={() => playFrom(previous)}>
            <SkipBack size={24} color={colors.textPrimary} />
          </IconTouchTarget>
          <IconTouchTarget
            size={54}
            accessibilityLabel={t(isPlaying ? "core_pause" : "assessment_listening_play")}
            accessibilityState={{ busy: isLoading }}
            onPress={() => (currentSentence < 0 ? playFrom(0) : toggle())}
            style={styles.play}
          >
            {isLoading ? (
              <Spinner size="small" color="onAccent" />
            ) : (
              <PlayIcon size={26} color={colors.onAccent} fill={colors.onAccent} />
            )}
          </IconTouchTarget>
          <IconTouchTarget accessibilityLabel={nameOf(next)} onPress={() => playFrom(next)}>
            <SkipForward size={24} color={colors.textPrimary} />
          </IconTouchTarget>
        </View>
      </Covered>
    </Animated.View>
  );
}

/**
 * Gives a value that moves to 1 when isOut holds and back to 0 when it does not. The same
 * Animated.Value is handed out at each drawing, so the styles bound to it stay connected.
 */
function useSpring(isOut: boolean): Animated.Value {
  // Starts hidden, so a bar that is visible from its first drawing rises as well.
  const value = useAnimatedValue(0);
  const reduceMotion = useReduceMotion();
  useEffect(() => {
    const toValue = isOut ? 1 : 0;
    // With reduced motion the value jumps to its end, which also stops a spring that is still
    // under way.
    if (reduceMotion) value.setValue(toValue);
    else spring(value, { toValue, tension: 68, friction: 11 }).start();
  }, [value, isOut, reduceMotion]);
  return value;
}

/**
 * The width is 92% of the parent up to 420 points: a parent of 390 gives about 359, and from about
 * 457 on the limit holds.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    dock: {
      position: "absolute",
      alignSelf: "center",
      width: "92%",
      maxWidth: 420,
      paddingHorizontal: spacing.md,
      paddingTop: 12,
      paddingBottom: 10,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: radius.xl,
      borderColor: colors.surfaceRaisedBorder,
      backgroundColor: colors.surface,
      ...shadows.lg,
    },
    line: { flexDirection: "row", justifyContent: "space-between", gap: spacing.md },
    controls: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: spacing.lg },
    play: { backgroundColor: colors.accent },
    exit: { fontSize: 14, fontWeight: "500", color: colors.accentDark },
  });
