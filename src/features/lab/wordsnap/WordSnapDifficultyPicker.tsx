/*
 * Lets the player choose how hard a pack's round will be. The difficulties stand as narrow cards
 * in a row, with a wide card for a random mix beneath them when the pack offers one. Before
 * drawing, the width of a narrow card is worked out from the window, so that a single font size
 * can be found for all names. A press reports the choice through onChoose, and ModeProgress shows
 * the best score of a mode. MicBadge is exported because the round's intro shows it too.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import Mic from "lucide-react-native/icons/mic";
import Shuffle from "lucide-react-native/icons/shuffle";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { fittingSize } from "@/features/words/fittingSize";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { difficultyLabel } from "./difficultyLabels";
import type { WordSnapDifficulty, WordSnapModeProgress, WordSnapPackDetail } from "./packs";

/**
 * Used both as the column of the screen and in the width calculation below, which would go wrong
 * if the two differed.
 */
const COLUMN = 640;
/**
 * Shared by the cards' style and the width calculation, for the same reason.
 */
const GAP = 12;

interface WordSnapDifficultyPickerProps {
  pack: WordSnapPackDetail;
  /**
   * Receives the difficulty of the pressed card, or "random" from the wide one.
   */
  onChoose: (difficulty: WordSnapDifficulty) => void;
  onOpenLibrary: () => void;
}

/**
 * The random card is left out when the pack has no random entry; the way back to the library is
 * there in either case.
 */
export function WordSnapDifficultyPicker({ pack, onChoose, onOpenLibrary }: WordSnapDifficultyPickerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The font scale is the reader's own text setting, which enlarges text but not the cards.
  const { width, fontScale } = useWindowSize();
  const { title, difficulties, random } = pack;
  // The width of one of three cards in a row. A window wider than 640 counts as 640; the margins
  // at both sides and the two gaps, 24 together, come off before dividing. The 3 is fixed and does
  // not follow the number of difficulties.
  const cardWidth = (Math.min(width, COLUMN) - 2 * spacing.md - 2 * GAP) / 3;
  // The room inside the padding, in unscaled units. At a font scale of 2, a space of 80 holds only
  // as much text as 40 would at normal size, so the names are fitted to 40.
  const room = (cardWidth - 2 * spacing.sm) / fontScale;
  // Keeps the order of difficulties, so the cards below can read their name by index.
  const names = difficulties.map(({ difficulty }) => t(difficultyLabel(difficulty)));
  // All three are as large as the longest may be.
  const fontSize = fittingSize(names.join(" "), typography.fontSize.lg, room);
  return (
    <Screen scroll column={COLUMN} contentStyle={styles.page}>
      <MicBadge />
      <Text size="xl" weight="extrabold" align="center" accessibilityRole="header">
        {title}
      </Text>
      <Text color="textSecondary" align="center">
        {t("wordsnap_choose_difficulty")}
      </Text>
      <View style={styles.cards}>
        {difficulties.map(({ difficulty, count, progress }, index) => (
          <AnalyticsPressable
            key={difficulty}
            accessibilityRole="button"
            accessibilityLabel={names[index]}
            onPress={() => onChoose(difficulty)}
            style={dimsWhenPressed([styles.card, styles.narrow])}
          >
            <Text weight="bold" style={{ fontSize }}>
              {names[index]}
            </Text>
            <Text size="sm" color="textSecondary" align="center">
              {t("wordsnap_difficulty_word_count", { count })}
            </Text>
            <ModeProgress progress={progress} />
          </AnalyticsPressable>
        ))}
        {random ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={t("wordsnap_difficulty_random")}
            onPress={() => onChoose("random")}
            style={dimsWhenPressed([styles.card, styles.wide])}
          >
            <View style={styles.shuffle}>
              <Shuffle size={22} color={colors.accent} />
            </View>
            <View style={styles.words}>
              <Text size="lg" weight="bold">
                {t("wordsnap_difficulty_random")}
              </Text>
              <Text size="sm" color="textSecondary">
                {t("wordsnap_random_subtitle", { count: random.count })}
              </Text>
            </View>
            <ModeProgress progress={random.progress} />
          </AnalyticsPressable>
        ) : null}
      </View>
      <AppButton
        variant="ghost"
        title={t("wordsnap_back_library")}
        leftIcon={<ChevronLeft size={18} color={colors.textSecondary} />}
        onPress={onOpenLibrary}
      />
    </Screen>
  );
}

/**
 * A mode counts as attempted only with an attemptCount above 0. A progress record with no attempts
 * is treated like a missing one, which avoids showing a best score for a mode nobody has played.
 */
function ModeProgress({ progress }: { progress?: WordSnapModeProgress }) {
  const { t } = useMobileCoreI18n();
  return progress && progress.attemptCount > 0 ? (
    <Text size="xs" weight="semibold" color="accentDark" align="center">
      {t("wordsnap_best_score", { correct: progress.bestCorrect, total: progress.bestTotal })}
    </Text>
  ) : (
    <Text size="xs" color="textTertiary" align="center">
      {t("wordsnap_not_attempted")}
    </Text>
  );
}

/**
 * A purely decorative round badge. It takes its own themed styles, so it can stand on another
 * screen without help from its parent.
 */
export function MicBadge() {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.badge}>
      <Mic size={30} color={colors.accent} />
    </View>
  );
}

/**
 * Narrow cards start at 28 percent and grow: three make 84 percent and leave room for the two
 * gaps, while a fourth would exceed the line and wrap. The wide card asks for the full width and
 * therefore gets a line to itself. The narrow style comes after the card style, so its smaller
 * side padding wins; the width calculation counts on that padding.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { justifyContent: "center", gap: spacing.sm, paddingVertical: spacing.lg },
    badge: {
      width: 72,
      height: 72,
      borderRadius: 36,
      alignSelf: "center",
      alignItems: "center",
      justifyContent: "center",
      marginBottom: spacing.xs,
      backgroundColor: colors.accentSubtle,
    },
    cards: { flexDirection: "row", flexWrap: "wrap", gap: GAP, marginVertical: spacing.md },
    card: {
      padding: spacing.md,
      gap: spacing.xs,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    narrow: { flexGrow: 1, flexBasis: "28%", alignItems: "center", paddingHorizontal: spacing.sm },
    wide: { width: "100%", flexDirection: "row", alignItems: "center", gap: 12 },
    shuffle: {
      width: 44,
      height: 44,
      borderRadius: 14,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.accentSubtle,
    },
    words: { flex: 1, gap: 2 },
  });
