/*
 * Shows how a finished round went: a hero with the mascot and four numbers, then a row for each
 * word, then the ways to go on. The numbers are derived from the session on each render, and
 * nothing is stored here. Items and session results are matched by their place, so both have to be
 * in the same order. WordRow puts the expected answer above what was heard, and the three buttons
 * hand control back to the parent.
 */
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { Screen } from "@/ui/Screen";
import { correctionOf, VerdictMark } from "./FeedbackView";
import type { WordSnapItem } from "./packs";
import {
  answerForResult,
  summarizeWordSnapSession,
  type WordSnapSession,
  type WordSnapTurnResult,
} from "./round";
import { Snapshot, WordSnapVisual } from "./Snapshot";

/** In percent: from here on the mascot brings a medal, and a cup of tea below. */
const WELL_DONE = 50;
/**
 * The picture's size, from which the height of the hero's top row is worked out: 124 - 28 = 96.
 * The picture stands at the bottom of that row and so rises 28 above it. The hero's padding takes
 * up 10 of these, and 18 reach over its edge, so clipping the hero would cut the picture off.
 */
const MEDAL = 124;

interface ResultViewProps {
  session: WordSnapSession;
  items: WordSnapItem[];
  /**
   * Adds a warning under the title and changes nothing else: the numbers, the words and the
   * buttons stay as they are.
   */
  isUnsaved: boolean;
  onReplay: () => void;
  onChange: () => void;
  onOpenLibrary: () => void;
}

export function ResultView({
  session,
  items,
  isUnsaved,
  onReplay,
  onChange,
  onOpenLibrary,
}: ResultViewProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // On a phone a word takes the whole width. Elsewhere two share a line: twice 48.5 percent is 97,
  // and the 3 percent left over have to hold the gap of 6, or the second would wrap.
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  // Accuracy is in percent, on the same scale as WELL_DONE: 50 already brings the medal, 49 the
  // tea.
  const { correct, wrong, missed, accuracy } = summarizeWordSnapSession(session);
  return (
    <Screen scroll column contentStyle={styles.page}>
      <View style={styles.hero}>
        <View style={styles.top}>
          <View style={styles.filling}>
            <Text size="xl" weight="extrabold" color="homeHeroText" accessibilityRole="header">
              {t("wordsnap_result_title")}
            </Text>
            {isUnsaved ? (
              <Text size="sm" color="warningText">
                {t("wordsnap_progress_error")}
              </Text>
            ) : null}
          </View>
          <View style={styles.medal}>
            <OrvoPicture name={accuracy >= WELL_DONE ? "medal" : "tea"} size={MEDAL} />
          </View>
        </View>
        <View style={styles.metrics}>
          <Metric value={correct} label={t("wordsnap_result_correct")} color="successText" />
          <Metric value={wrong} label={t("wordsnap_result_wrong")} color="dangerText" />
          <Metric value={missed} label={t("wordsnap_result_missed")} color="warningText" />
          <Metric value={`${accuracy}%`} label={t("wordsnap_accuracy")} color="textPrimary" />
        </View>
      </View>
      <View style={styles.words}>
        {items.map((item, place) => (
          <View key={item.id} style={[styles.row, { width: isPhone ? "100%" : "48.5%" }]}>
            <WordRow item={item} result={session.results[place]} />
          </View>
        ))}
      </View>
      <View style={styles.buttons}>
        <AppButton
          title={t("wordsnap_replay")}
          leftIcon={<RotateCcw size={18} color={colors.textInverse} />}
          onPress={onReplay}
        />
        <AppButton variant="secondary" title={t("wordsnap_change_difficulty")} onPress={onChange} />
        <AppButton variant="secondary" title={t("wordsnap_choose_other")} onPress={onOpenLibrary} />
      </View>
    </Screen>
  );
}

interface MetricProps {
  /**
   * Text is allowed for the accuracy, which arrives with its percent sign.
   */
  value: number | string;
  label: string;
  color: keyof ThemeColors;
}

/**
 * The tile is a single accessible element, so a screen reader says "label: value" at once and does
 * not stop at the number and the caption separately.
 */
function Metric({ value, label, color }: MetricProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.metric}>
      <Text size="xxl" weight="extrabold" color={color}>
        {value}
      </Text>
      <Text size="xs" color="textSecondary">
        {label}
      </Text>
    </View>
  );
}

/**
 * The result may be undefined, as a list read by place has no entry where no turn was recorded.
 * The second line then falls through to the text for no speech, as it does for an empty rawText.
 * An applied correction comes first and is worded by correctionOf.
 */
function WordRow({ item, result }: { item: WordSnapItem; result?: WordSnapTurnResult }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // May have nothing to give, hence the optional reads below; the row is still drawn with its
  // picture and mark.
  const answer = answerForResult(item, result);
  return (
    <>
      <Snapshot size={40} padding={2} radius={11}>
        <WordSnapVisual item={item} size="result" />
      </Snapshot>
      <View style={styles.filling}>
        <Text weight="semibold" numberOfLines={1}>
          {answer?.text}{" "}
          <Text size="xs" color="textSecondary">
            {answer?.ipa}
          </Text>
        </Text>
        <Text size="xs" color="textSecondary" numberOfLines={1}>
          {result?.correctionApplied ? correctionOf(result) : result?.rawText || t("wordsnap_no_speech")}
        </Text>
      </View>
      <VerdictMark verdict={result?.verdict} size={20} />
    </>
  );
}

/**
 * A metric starts at 45 percent of the width and grows. Two fit on a line, a third would need 135
 * percent, so the four tiles stand two by two. Every component here that needs these styles asks
 * useThemedStyles for them, as the colours depend on the theme.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: 12, paddingTop: spacing.lg, paddingBottom: spacing.md },
    hero: { borderRadius: 24, borderCurve: "continuous", padding: 10, backgroundColor: colors.homeHeroBg },
    // He stands on the numbers, and looks over the edge.
    top: { height: MEDAL - 28, flexDirection: "row", alignItems: "center", paddingLeft: spacing.sm },
    medal: { alignSelf: "flex-end" },
    metrics: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    metric: {
      flexGrow: 1,
      flexBasis: "45%",
      alignItems: "center",
      paddingVertical: 6,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    words: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 6 },
    row: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 12,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    filling: { flex: 1 },
    buttons: { gap: spacing.sm },
  });
