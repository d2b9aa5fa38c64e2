/*
 * Shows the boards of a conversation as a bar with a counter, and below it, when open, a pager
 * with dots. Whether it is open and which page shows live in one deck value, which is brought up
 * to date with the incoming boards on every render and changed by taps on the bar, swipes or dots.
 * Only the last board can be answered, and only while the current board is visible.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { type Blackboard, slideIdOf } from "@/features/practiceSession/boardStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BlackboardOverlay } from "./BlackboardOverlay";
import { BoardPager } from "./BoardPager";
import { followBoards, openDeck } from "./boardDeck";
import type { AnswerBoard } from "./useBoardAnswer";

interface BlackboardCarouselBarProps {
  slides: readonly Blackboard[];
  newSlideEpoch: number;
  currentBoardVisible: boolean;
  onAnswer?: AnswerBoard;
}

/** The boards of a conversation, behind a bar that opens and closes them. */
export function BlackboardCarouselBar({
  slides,
  newSlideEpoch,
  currentBoardVisible,
  onAnswer,
}: BlackboardCarouselBarProps) {
  const { t } = useMobileCoreI18n();
  const { isDark, colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The deck needs only these three facts about the boards, not the slides themselves.
  const boards = { slideCount: slides.length, newSlideEpoch, isVisible: currentBoardVisible };
  // The function form builds the first deck once, on mounting.
  const [known, setDeck] = useState(() => openDeck(boards));
  const deck = followBoards(known, boards);
  // Setting state while rendering makes React render again at once, before the old page reaches
  // the screen. It settles only because an unchanged deck comes back as the same object; a fresh
  // copy each time would loop without end.
  if (deck !== known) setDeck(deck);
  // Stands below the hooks, whose order must not change between renders. The deck is thus followed
  // even while there is nothing to show.
  if (slides.length === 0) return null;

  // The page counts from 0 and the label from 1: page 0 of three boards reads 1/3.
  const { isOpen, page } = deck;
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  // In the dark, the buttons of heroes are white.
  const [ground, ink] = isDark
    ? [colors.accentLight, colors.textPrimary]
    : [colors.homeHeroCtaBg, colors.homeHeroCtaText];
  return (
    <View>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_voice_board_bar_title")}
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setDeck({ ...deck, isOpen: !isOpen })}
        style={dimsWhenPressed([styles.bar, { backgroundColor: ground }], 0.85)}
      >
        <Text style={styles.teacher}>🧑‍🏫</Text>
        <Text size="sm" weight="semibold" numberOfLines={1} style={[styles.title, { color: ink }]}>
          {`${t("core_voice_board_bar_title")} · ${page + 1}/${slides.length}`}
        </Text>
        <Chevron size={20} color={ink} />
      </AnalyticsPressable>
      {isOpen ? (
        <Deck
          slides={slides}
          page={page}
          onPage={(next) => setDeck({ ...deck, page: next })}
          onAnswer={currentBoardVisible ? onAnswer : undefined}
        />
      ) : null}
    </View>
  );
}

/**
 * The pager has this fixed height and does not grow, so what lies around it does not shift when
 * boards of different length are turned.
 */
const DECK_HEIGHT = 220;

interface DeckProps {
  slides: readonly Blackboard[];
  page: number;
  /**
   * Gets the index of the page to show. The bar keeps it and hands it back as the page, so the
   * pager and the dots agree.
   */
  onPage: (page: number) => void;
  /**
   * Absent when the current board is not visible; no board can be answered then.
   */
  onAnswer?: AnswerBoard;
}

/**
 * Pager pages and dots share the slide's id as their key, so ids have to differ within a
 * conversation. With three slides, index 2 alone gets the answer handler. A single board has no
 * dots, as there is nowhere to turn.
 */
function Deck({ slides, page, onPage, onAnswer }: DeckProps) {
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.deck}>
      <BoardPager
        page={page}
        onPage={onPage}
        style={styles.pager}
        pages={slides.map((slide, index) => ({
          key: slideIdOf(slide),
          content: (
            <BlackboardOverlay
              variant="slide"
              board={slide}
              darkSurface={isDark}
              onAnswer={index === slides.length - 1 ? onAnswer : undefined}
            />
          ),
        }))}
      />
      {slides.length > 1 ? (
        <View style={styles.dots}>
          {slides.map((slide, index) => (
            <AnalyticsPressable
              key={slideIdOf(slide)}
              accessibilityRole="button"
              accessibilityLabel={t("core_voice_board_page", { index: index + 1 })}
              accessibilityState={{ selected: index === page }}
              hitSlop={{ top: 10, bottom: 10, left: 4, right: 4 }}
              onPress={() => onPage(index)}
              style={[styles.dot, index === page && styles.currentDot]}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * The dots are 6 wide, the current one 16. Their touch area is widened by 4 at each side, half the
 * gap or less if neighbours are not to overlap.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: {
      height: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: 14,
      borderCurve: "continuous",
    },
    teacher: { fontSize: 20, lineHeight: 26 },
    title: { flex: 1, fontVariant: ["tabular-nums"] },
    deck: { gap: 10, paddingTop: spacing.sm, paddingBottom: 10 },
    pager: {
      height: DECK_HEIGHT,
      flexGrow: 0,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    dots: { flexDirection: "row", justifyContent: "center", gap: spacing.sm },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.gray400 },
    currentDot: { width: 16, backgroundColor: colors.accent },
  });
