import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BlackboardOverlay } from "./BlackboardOverlay";
import { BoardPager } from "./BoardPager";
import { slideIdOf } from "./boardStore";
import type { AnswerBoard } from "./useBoardAnswer";
import type { BoardDeckHandle } from "./useBoardDeck";

const DECK_HEIGHT = 220;

interface BlackboardCarouselBarProps {
  deck: BoardDeckHandle;
  onAnswer?: AnswerBoard;
  /** of an open board; less where there is little room */
  height?: number;
}

/** The boards of a conversation, behind a bar that opens and closes them. */
export function BlackboardCarouselBar({ deck, onAnswer, height = DECK_HEIGHT }: BlackboardCarouselBarProps) {
  const { t } = useMobileCoreI18n();
  const { isDark, colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { slides, page, isOpen } = deck;
  if (slides.length === 0) return null;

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
        onPress={deck.toggle}
        style={dimsWhenPressed([styles.bar, { backgroundColor: ground }], 0.85)}
      >
        <Text style={styles.teacher}>🧑‍🏫</Text>
        <Text size="sm" weight="semibold" numberOfLines={1} style={[styles.title, { color: ink }]}>
          {`${t("core_voice_board_bar_title")} · ${page + 1}/${slides.length}`}
        </Text>
        <Chevron size={20} color={ink} />
      </AnalyticsPressable>
      {isOpen ? <Deck deck={deck} height={height} onAnswer={deck.isVisible ? onAnswer : undefined} /> : null}
    </View>
  );
}

function Deck({
  deck,
  height,
  onAnswer,
}: Required<Pick<BlackboardCarouselBarProps, "deck" | "height">> & { onAnswer?: AnswerBoard }) {
  const { slides, page, turnTo } = deck;
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.deck}>
      <BoardPager
        page={page}
        onPage={turnTo}
        style={[styles.pager, { height }]}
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
              onPress={() => turnTo(index)}
              style={[styles.dot, index === page && styles.currentDot]}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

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
      flexGrow: 0,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    dots: { flexDirection: "row", justifyContent: "center", gap: spacing.sm },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.gray400 },
    currentDot: { width: 16, backgroundColor: colors.accent },
  });
