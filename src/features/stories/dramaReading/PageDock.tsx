/*
 * Draws a dock at the foot of the reader with buttons for the previous and next page, the place as
 * a number and a track, and a button for the words. It keeps no page of its own: `onTurn` names
 * the wanted page, and the dock moves on once the caller passes a new `page`. Because it lies over
 * the scrolled text, a fade and a solid strip cover what passes behind it.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { HeroFade } from "@/ui/HeroFade";
import { Moving } from "@/ui/moving/Moving";

interface PageDockProps {
  /** From 0. */
  page: number;
  /**
   * Has to be at least 1, since the track divides by it.
   */
  pageCount: number;
  wordCount: number;
  /**
   * Gets the page to go to, counted from 0, not a step forward or back.
   */
  onTurn: (page: number) => void;
  onWords: () => void;
}

/** Turns the pages of an episode, and has the words of the page. */
export function PageDock({ page, pageCount, wordCount, onTurn, onWords }: PageDockProps) {
  const { t } = useMobileCoreI18n();
  // The fade appends `00` to the background for the same colour at no opacity, which needs a
  // six-digit hex value.
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Serves as the margin below the dock, but never less than 10: an inset of 34 gives 34, and an
  // inset of 0 gives 10.
  const { bottom } = useSafeAreaInsets();
  const isFirst = page === 0;
  // With 5 pages the last is page 4. `>=` also blocks the way forward if `page` lies beyond the
  // end.
  const isLast = page >= pageCount - 1;
  // The page on view counts as done: of 5 pages, page 0 fills 20 percent and page 4 fills 100.
  const track = Math.round(((page + 1) / pageCount) * 100);
  // The number is a polite live region, so a turn is announced without moving the focus. The track
  // says the same thing and is hidden from screen readers.
  return (
    <View style={styles.place}>
      <View style={styles.fade}>
        <HeroFade from={`${colors.background}00`} to={colors.background} height={74} />
      </View>
      <View style={styles.ground} />
      <View style={[styles.dock, { marginBottom: Math.max(bottom, 10) }]}>
        <IconTouchTarget
          accessibilityLabel={t("drama_prev_page")}
          accessibilityState={{ disabled: isFirst }}
          disabled={isFirst}
          onPress={() => onTurn(page - 1)}
          style={isFirst && styles.end}
        >
          <ChevronLeft size={22} color={colors.textPrimary} />
        </IconTouchTarget>
        <View style={styles.progress}>
          <Text size="sm" weight="bold" align="center" accessibilityLiveRegion="polite" style={styles.number}>
            {t("drama_page_indicator", { cur: page + 1, total: pageCount })}
          </Text>
          <View aria-hidden style={styles.track}>
            <Moving duration={200} style={[styles.fill, { width: `${track}%` }]} />
          </View>
        </View>
        <IconTouchTarget
          accessibilityLabel={t("drama_next_page")}
          accessibilityState={{ disabled: isLast }}
          disabled={isLast}
          onPress={() => onTurn(page + 1)}
          style={[styles.next, isLast && styles.end]}
        >
          <ChevronRight size={22} color={colors.onAccent} />
        </IconTouchTarget>
        <View style={styles.gap} />
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={onWords}
          style={dimsWhenPressed(styles.words)}
        >
          <ControlText numberOfLines={2} style={styles.wordsText}>
            {t("drama_vocab_count_page", { count: wordCount })}
          </ControlText>
        </AnalyticsPressable>
      </View>
    </View>
  );
}

/**
 * Height of the solid strip and, at the same time, the bottom of the fade. With the fade's 74 they
 * cover 104 from the lower edge without a seam.
 */
const GROUND = 30;

/**
 * `place` spans the full width, so it needs `box-none` to let touches beside the dock through to
 * the text; fade and ground take none at all. Tabular figures keep the number from shifting as its
 * digits change. `progress` stops growing at 120, and `gap` takes up the rest, which pushes the
 * words button to the end.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    place: {
      position: "absolute",
      right: 0,
      bottom: 0,
      left: 0,
      alignItems: "center",
      paddingHorizontal: 16,
      pointerEvents: "box-none",
    },
    // What is scrolled goes under the dock, and does not come out below it.
    fade: { position: "absolute", right: 0, bottom: GROUND, left: 0, height: 74, pointerEvents: "none" },
    ground: {
      position: "absolute",
      right: 0,
      bottom: 0,
      left: 0,
      height: GROUND,
      backgroundColor: colors.background,
      pointerEvents: "none",
    },
    dock: {
      width: "100%",
      maxWidth: 480,
      minHeight: 64,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderColor: colors.surfaceRaisedBorder,
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
      ...shadows.lg,
    },
    progress: { flexGrow: 1, maxWidth: 120, gap: 5 },
    number: { fontVariant: ["tabular-nums"] },
    track: { height: 4, borderRadius: 2, overflow: "hidden", backgroundColor: colors.border },
    fill: { height: 4, borderRadius: 2, backgroundColor: colors.accent },
    next: { backgroundColor: colors.accent },
    end: { opacity: 0.35 },
    gap: { flex: 1 },
    words: {
      minHeight: 44,
      flexShrink: 1,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.wordHighlight,
    },
    wordsText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.wordHighlightText,
      textAlign: "center",
    },
  });
