/*
 * Draws an episode as a card with two press targets: the body opens the episode, and a button laid
 * over the lower right corner previews its words. `useProgress` turns the status and the last line
 * into a text that serves both the chip and the spoken label. The status also picks the colours of
 * border and title.
 */
import ChevronRight from "lucide-react-native/icons/chevron-right";
import CircleCheck from "lucide-react-native/icons/circle-check";
import Eye from "lucide-react-native/icons/eye";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { ReadingEpisodeStub } from "./api";
import { pageCountOf, pagesTurnedOf } from "./pages";

interface EpisodeCardProps {
  episode: ReadingEpisodeStub;
  /** New words in the lexicon on view. */
  wordCount: number;
  onPress: () => void;
  onPreview: () => void;
}

/** The one that is being read stands out, and what was read steps back. */
export function EpisodeCard({ episode, wordCount, onPress, onPreview }: EpisodeCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { code, title, status } = episode;
  const progress = useProgress(episode);
  // Empty rather than a zero, so the chip is not drawn and `filter(Boolean)` drops it from the
  // label. An unread episode without new words is read out as its code and title alone.
  const newWords = wordCount > 0 ? t("drama_ep_vocab_chip", { count: wordCount }) : "";
  // The two pressables are siblings, not nested, so a press on the preview does not open the
  // episode and a screen reader can reach each of them.
  return (
    <View style={[styles.card, status === "reading" && styles.current]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={[`${code} ${title}`, progress, newWords].filter(Boolean).join(", ")}
        onPress={onPress}
        style={dimsWhenPressed(styles.opener)}
      >
        <View style={styles.head}>
          <Text size="sm" weight="semibold" color="accentDark" numberOfLines={1} style={styles.code}>
            {code}
          </Text>
          <Text
            weight="semibold"
            color={status === "read" ? "textTertiary" : "textPrimary"}
            numberOfLines={2}
            style={styles.title}
          >
            {title}
          </Text>
          <ChevronRight size={20} color={colors.textTertiary} />
        </View>
        <View style={styles.chips}>
          {progress ? <ProgressChip isRead={status === "read"} progress={progress} /> : null}
          {newWords ? (
            <View style={[styles.chip, { backgroundColor: colors.controlFill }]}>
              <View style={styles.dot} />
              <Text size="xs" color="textSecondary">
                {newWords}
              </Text>
            </View>
          ) : null}
        </View>
      </AnalyticsPressable>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${t("drama_preview_words")} ${code}`}
        hitSlop={6}
        onPress={onPreview}
        style={dimsWhenPressed(styles.preview)}
      >
        <Eye size={17} color={colors.accentDark} />
        <ControlText style={styles.previewText}>{t("drama_preview_words")}</ControlText>
      </AnalyticsPressable>
    </View>
  );
}

/** Empty until it is begun. */
function useProgress({ status, format, lineCount = 0, lastLineIndex = 0 }: ReadingEpisodeStub): string {
  // Called before the early returns, since hooks must run in the same order whatever the status
  // is.
  const { t } = useMobileCoreI18n();
  if (status === "unread") return "";
  if (status === "read") return t("drama_finished");
  // Page and total are worked out from the same format and line count, so that they count the same
  // pages. A missing line count or last line is taken as 0.
  const cur = pagesTurnedOf(format, lineCount, lastLineIndex);
  return t("drama_page_indicator", { cur, total: pageCountOf(format, lineCount) });
}

/**
 * Gets the finished text and chooses only the look: accent colours and a check for a read episode,
 * info colours without an icon for one under way.
 */
function ProgressChip({ isRead, progress }: { isRead: boolean; progress: string }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.chip, { backgroundColor: isRead ? colors.accentSubtle : colors.infoSubtle }]}>
      {isRead ? <CircleCheck size={14} color={colors.accentDark} /> : null}
      <Text size="xs" weight="semibold" color={isRead ? "accentDark" : "infoText"}>
        {progress}
      </Text>
    </View>
  );
}

/**
 * Also sets the left margin of the chips: 58 plus the gap of 10 in the head makes 68, so they
 * start right under the title.
 */
const CODE_WIDTH = 58;
/**
 * The row of chips has this height even when empty, which keeps room for the preview. That button
 * is 44 high and 6 from the bottom, so its middle is at 28, next to the middle of a single row at
 * 14 + 13 = 27.
 */
const CHIP_HEIGHT = 26;

/**
 * The card has a border in its own surface colour from the start, so `current` changes a colour
 * and moves nothing. The opener's radius of 18 is the card's 20 less that border of 2.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      borderWidth: 2,
      borderColor: colors.surface,
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    current: { borderColor: colors.accent },
    opener: { gap: 10, padding: 14, borderRadius: 18 },
    head: { flexDirection: "row", alignItems: "center", gap: 10 },
    code: { width: CODE_WIDTH },
    title: { flex: 1, fontSize: 17, lineHeight: 24 },
    chips: {
      minHeight: CHIP_HEIGHT,
      flexDirection: "row",
      flexWrap: "wrap",
      gap: 6,
      marginLeft: CODE_WIDTH + 10,
      // The preview stands at the end of the row.
      marginRight: 92,
    },
    chip: {
      minHeight: CHIP_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 5,
      paddingHorizontal: 8,
      borderRadius: radius.full,
    },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.accent },
    preview: {
      position: "absolute",
      right: 6,
      bottom: 6,
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 8,
      borderRadius: radius.md,
    },
    previewText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
