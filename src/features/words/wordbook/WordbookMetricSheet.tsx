/*
 * Draws the bottom sheet that explains how a word's difficulty or its progress changes. The metric
 * picks everything inside the sheet: the title, the icons of the five-step sample scale, the table
 * of rules and the closing note. The rules are constant data made of message keys plus keys for
 * tone and direction. RuleLine turns each rule into a text and a coloured badge, looking up the
 * colours and the icon in two small maps. The sheet holds no state of its own, so opening, closing
 * and the choice of metric lie with its parent.
 */
import type { LucideIcon } from "lucide-react-native";
import ArrowDown from "lucide-react-native/icons/arrow-down";
import ArrowUp from "lucide-react-native/icons/arrow-up";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import { StyleSheet, View } from "react-native";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { SharkFinIcon } from "@/ui/drawings/SharkFinIcon";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";

export type WordbookMetric = "difficulty" | "progress";

/**
 * One line of the table: a condition on the left and its result in a badge on the right. The
 * condition's key also serves as the React key, so it must not occur twice within one table.
 */
interface Rule {
  when: MessageKey;
  /**
   * A smaller second line under the condition, left out when missing.
   */
  also?: MessageKey;
  /**
   * Either a message key to translate or one of two literal texts shown as they are. The minus is
   * the typographic sign, not a hyphen, and RuleLine compares against that same character.
   */
  effect: MessageKey | "+1" | "−1";
  /**
   * Tone is kept apart from direction because the same direction can be good or bad: difficulty
   * going up warns, while progress going up is good.
   */
  tone: "good" | "warn" | "grad";
  direction: "up" | "down" | "flag";
}

const DIFFICULTY_RULES: Rule[] = [
  { when: "wordbook_legend_difficulty_cond_up", effect: "+1", tone: "warn", direction: "up" },
  { when: "wordbook_legend_difficulty_cond_down", effect: "−1", tone: "good", direction: "down" },
];

/**
 * Shown in this order. The overdue rule is the one here with a literal effect; the others
 * translate theirs.
 */
const PROGRESS_RULES: Rule[] = [
  {
    when: "wordbook_legend_progress_cond_up",
    effect: "wordbook_legend_progress_eff_up",
    tone: "good",
    direction: "up",
  },
  {
    when: "wordbook_legend_progress_cond_down",
    also: "wordbook_legend_progress_down_sub",
    effect: "wordbook_legend_progress_eff_down",
    tone: "warn",
    direction: "down",
  },
  { when: "wordbook_legend_progress_cond_overdue", effect: "−1", tone: "warn", direction: "down" },
  {
    when: "wordbook_legend_progress_cond_graduate",
    effect: "wordbook_legend_progress_eff_graduate",
    tone: "grad",
    direction: "flag",
  },
];

/**
 * First halves of theme colour names: "warn" becomes "warning", which RuleLine extends to
 * "warningSubtle" and "warningText". The const assertion keeps the literal types, so the compiler
 * can check the joined names against the theme.
 */
const TONES = { good: "success", warn: "warning", grad: "info" } as const;
const DIRECTIONS: Record<Rule["direction"], LucideIcon> = {
  up: ArrowUp,
  down: ArrowDown,
  flag: GraduationCap,
};
const SCALE = [1, 2, 3, 4, 5];
/**
 * How many steps of the sample scale are filled. Steps 1, 2 and 3 take the strong colour, 4 and 5
 * the border colour. It is a fixed picture, not the value of a particular word.
 */
const SHOWN = 3;

interface WordbookMetricSheetProps {
  visible: boolean;
  metric: WordbookMetric;
  onClose: () => void;
}

/** Explains one of the two measures on the cards of words. */
export function WordbookMetricSheet({ visible, metric, onClose }: WordbookMetricSheetProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const isDifficulty = metric === "difficulty";
  // Also the stem of the caption's key: with "_sub" added it gives
  // "wordbook_legend_difficulty_sub" or "wordbook_legend_progress_sub", so both messages must
  // exist for each metric.
  const name = isDifficulty ? "wordbook_legend_difficulty" : "wordbook_legend_progress";
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t(name)}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetConfirm}
    >
      <SheetScroll contentContainerStyle={styles.content}>
        <View style={styles.scale}>
          {SCALE.map((step) =>
            isDifficulty ? (
              <SharkFinIcon
                key={step}
                size={18}
                color={step <= SHOWN ? colors.textSecondary : colors.border}
              />
            ) : (
              <OrvoIcon
                key={step}
                size={18}
                variant="fill"
                color={step <= SHOWN ? colors.accent : colors.border}
              />
            ),
          )}
          <Text size="sm" color="textSecondary" align="right" style={styles.caption}>
            {t(`${name}_sub`)}
          </Text>
        </View>
        <View style={styles.divider} />
        {(isDifficulty ? DIFFICULTY_RULES : PROGRESS_RULES).map((rule) => (
          <RuleLine key={rule.when} rule={rule} />
        ))}
        {isDifficulty ? (
          <>
            <View style={styles.divider} />
            <Text size="sm" color="textSecondary" lineFactor={1.4}>
              {t("wordbook_legend_difficulty_note")}
            </Text>
          </>
        ) : (
          <View style={styles.payoff}>
            <Text size="sm" color="successText" lineFactor={1.5}>
              ★
            </Text>
            <Text size="sm" color="successText" lineFactor={1.5} style={styles.texts}>
              {t("wordbook_legend_progress_payoff")}
            </Text>
          </View>
        )}
      </SheetScroll>
    </BottomSheet>
  );
}

function RuleLine({ rule }: { rule: Rule }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  // For the overdue rule this is "warning", so the badge gets the warningSubtle background,
  // warningText for icon and text, and an arrow down.
  const tone = TONES[rule.tone];
  // Held under a capitalised name because JSX reads a lowercase tag as a built-in element.
  const Direction = DIRECTIONS[rule.direction];
  return (
    <View style={styles.rule}>
      <View style={styles.texts}>
        <Text>{t(rule.when)}</Text>
        {rule.also ? (
          <Text size="sm" color="textSecondary">
            {t(rule.also)}
          </Text>
        ) : null}
      </View>
      <View style={[styles.effect, { backgroundColor: colors[`${tone}Subtle`] }]}>
        <Direction size={12} strokeWidth={3} color={colors[`${tone}Text`]} />
        <Text size="sm" weight="bold" color={`${tone}Text`}>
          {rule.effect === "+1" || rule.effect === "−1" ? rule.effect : t(rule.effect)}
        </Text>
      </View>
    </View>
  );
}

/**
 * Shared by the sheet and RuleLine. The flexible texts style makes the wording take the remaining
 * width, so long conditions wrap and the badge stays at the right edge.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    content: { gap: spacing.md, paddingHorizontal: spacing.lg },
    scale: { flexDirection: "row", alignItems: "center", gap: 4 },
    caption: { flex: 1, marginLeft: spacing.sm },
    divider: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
    rule: { minHeight: 36, flexDirection: "row", alignItems: "center", gap: 12 },
    texts: { flex: 1 },
    effect: {
      flexDirection: "row",
      alignItems: "center",
      gap: 5,
      paddingHorizontal: 10,
      paddingVertical: 5,
      borderRadius: radius.full,
    },
    payoff: {
      flexDirection: "row",
      gap: 10,
      padding: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.successSubtle,
    },
  });
