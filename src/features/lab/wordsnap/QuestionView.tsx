/*
 * Lays out the screen for one question: title and progress, the pause button, the picture and,
 * under or beside it, the answer area. All game state comes from the game object, and the view
 * only measures the window and picks what to show. The answer area holds one of three views, for a
 * pause, for a result or for listening. The picture stays mounted through these changes.
 */
import Pause from "lucide-react-native/icons/pause";
import Play from "lucide-react-native/icons/play";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { FeedbackView } from "./FeedbackView";
import { ListeningView, PausedView } from "./ListeningView";
import { PictureStage } from "./PictureStage";
import type { WordSnapItem } from "./packs";
import type { useWordSnapGame } from "./useWordSnapGame";

/** On a smaller window everything moves together, so that a verdict never has to be scrolled. */
const LOW_WINDOW = 700;

interface QuestionViewProps {
  title: string;
  /**
   * The hook runs in the parent and its result is handed down. Calling the hook here again would
   * start from a state of its own.
   */
  game: ReturnType<typeof useWordSnapGame>;
  item: WordSnapItem;
}

export function QuestionView({ title, game, item }: QuestionViewProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Two separate measures: isBeside puts picture and answer in a row and widens the column, while
  // isLow below shrinks gaps and pictures.
  const { height, isLow: isBeside } = useDeviceClass();
  // A height of exactly 700 is not low yet; 699 is.
  const isLow = height < LOW_WINDOW;
  const gap = isLow ? 10 : 14;
  // A pause comes before a result in the answer area, so pausing covers the feedback, while the
  // stage keeps its verdict. The countdown is passed on only while the voice is listening and is 0
  // otherwise, which keeps the viewfinder still.
  const { session, items, shownResult, isPaused, togglePause, voice } = game;
  // The session counts from 0 and the reader from 1. At index 2 of 8 words this is 3, the bar
  // stands at 37.5 percent and 5 words are left for the stage.
  const current = session.currentIndex + 1;
  // At least 1, so that the percentage never divides by zero when there are no items.
  const total = Math.max(1, items.length);
  return (
    <Screen scroll column={isBeside ? 760 : 608} contentStyle={{ gap }}>
      <View style={styles.header}>
        <View style={styles.titles}>
          <Text weight="bold" numberOfLines={1}>
            {title}
          </Text>
          <Text size="sm" color="textSecondary">
            {t("wordsnap_question_progress", { current, total })}
          </Text>
        </View>
        <IconTouchTarget
          accessibilityLabel={t(isPaused ? "wordsnap_resume" : "wordsnap_pause")}
          onPress={togglePause}
          style={{ backgroundColor: colors.surface }}
        >
          {isPaused ? (
            <Play size={20} color={colors.textPrimary} />
          ) : (
            <Pause size={20} color={colors.textPrimary} />
          )}
        </IconTouchTarget>
      </View>
      <ProgressBar percent={(current / total) * 100} />
      <View style={[styles.parts, { gap }, isBeside && styles.beside]}>
        <PictureStage
          item={item}
          wordsLeft={total - current}
          verdict={shownResult?.verdict}
          countdown={voice.state === "listening" ? voice.countdownSeconds : 0}
          isLow={isLow}
        />
        <LiveView style={styles.answer}>
          {isPaused ? (
            <PausedView />
          ) : shownResult ? (
            <FeedbackView item={item} result={shownResult} isLow={isLow} />
          ) : (
            <ListeningView voice={voice} />
          )}
        </LiveView>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: "row", alignItems: "center", gap: spacing.md, paddingTop: 12 },
  titles: { flex: 1 },
  parts: { flexGrow: 1 },
  beside: { flexDirection: "row", gap: spacing.md, paddingBottom: 12 },
  answer: { flex: 1, justifyContent: "center", paddingBottom: spacing.md },
});
