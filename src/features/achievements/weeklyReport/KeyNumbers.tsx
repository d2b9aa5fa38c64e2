/*
 * Lays out the week's figures as a grid of tinted cards, each with an icon, its change and its
 * value. The key of a figure is looked up in LOOKS for its icon, texts and tone, and the tone
 * leads through TONES to colours of the theme. KeyNumbers alone remembers which figure is
 * explained and hands each card a flag and a callback, so opening one explanation closes another.
 */
import type { LucideIcon } from "lucide-react-native";
import BookOpenText from "lucide-react-native/icons/book-open-text";
import CircleQuestionMark from "lucide-react-native/icons/circle-question-mark";
import Clock from "lucide-react-native/icons/clock";
import Flame from "lucide-react-native/icons/flame";
import Repeat2 from "lucide-react-native/icons/repeat-2";
import Sparkles from "lucide-react-native/icons/sparkles";
import TrendingDown from "lucide-react-native/icons/trending-down";
import TrendingUp from "lucide-react-native/icons/trending-up";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { entryOf } from "@/services/entryOf";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/**
 * Holds names of theme colours, not colours, so a card follows the current theme. With satisfies
 * the names are checked against ThemeColors while the four tone names stay known to the compiler
 * for Look.
 */
const TONES = {
  emerald: { background: "accentSubtle", ink: "accentDark" },
  blue: { background: "infoSubtle", ink: "infoText" },
  orange: { background: "warningSubtle", ink: "warningText" },
  violet: { background: "purpleSubtle", ink: "purple" },
} satisfies Record<string, Record<"background" | "ink", keyof ThemeColors>>;

/**
 * How one kind of figure is shown. Icon and tone are required; each optional text that is left out
 * drops or replaces a part of the card.
 */
interface Look {
  icon: LucideIcon;
  tone: keyof typeof TONES;
  /**
   * Without it the card is labelled with the raw key.
   */
  label?: MessageKey;
  unit?: MessageKey;
  /** With {value} in it; without it, the figure stands by itself. */
  value?: MessageKey;
  /**
   * Without it the card has no help button, and so nothing to open.
   */
  hint?: MessageKey;
}

/**
 * Keyed by the key the summary gives each figure. An entry has either unit or value: a value
 * message words the whole figure, while a unit is set after the number in smaller type.
 */
const LOOKS: Record<string, Look> = {
  readWords: {
    icon: BookOpenText,
    tone: "emerald",
    label: "weekly_kpi_read_words",
    unit: "weekly_unit_words",
    hint: "weekly_kpi_read_words_hint",
  },
  newWords: { icon: Sparkles, tone: "blue", label: "weekly_kpi_new_words", unit: "weekly_unit_count" },
  reviewCount: { icon: Repeat2, tone: "blue", label: "weekly_kpi_review_words", unit: "weekly_unit_count" },
  checkinDays: {
    icon: Flame,
    tone: "orange",
    label: "weekly_kpi_checkin_days",
    value: "weekly_checkin_fraction",
  },
  studyMinutes: {
    icon: Clock,
    tone: "violet",
    label: "weekly_kpi_study_minutes",
    unit: "weekly_unit_minutes",
    hint: "weekly_kpi_study_minutes_hint",
  },
};
/**
 * For a key that LOOKS does not list: the card still appears, with the bare number and the raw key
 * as its label.
 */
const UNKNOWN: Look = { icon: Sparkles, tone: "emerald" };

type KeyNumber = WeeklySummary["kpis"][number];

/** The figures of the week. One of them at a time is explained. */
export function KeyNumbers({ kpis }: { kpis: KeyNumber[] }) {
  // The key of the explained figure rather than its position, so the choice stays with the figure
  // if the list changes order after a refresh. Pressing help on the open one sets it back to
  // undefined.
  const [explained, setExplained] = useState<string>();
  return (
    <View style={styles.grid}>
      {kpis.map((kpi) => (
        <KeyNumberCard
          key={kpi.key}
          kpi={kpi}
          isExplained={explained === kpi.key}
          onHelp={() => setExplained(explained === kpi.key ? undefined : kpi.key)}
        />
      ))}
    </View>
  );
}

interface KeyNumberCardProps {
  kpi: KeyNumber;
  isExplained: boolean;
  onHelp: () => void;
}

/**
 * Keeps no state of its own; whether the hint is open comes from KeyNumbers. The help button is
 * labelled with the name of the figure, which tells the buttons of several cards apart.
 */
function KeyNumberCard({ kpi: { key, value, delta }, isExplained, onHelp }: KeyNumberCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const look = entryOf(LOOKS, key) ?? UNKNOWN;
  const { background, ink } = TONES[look.tone];
  const label = look.label ? t(look.label) : key;
  return (
    <View style={[styles.card, { backgroundColor: colors[background] }]}>
      <View style={styles.firstLine}>
        <View style={[styles.badge, { backgroundColor: colors.surface }]}>
          <look.icon size={15} color={colors[ink]} />
        </View>
        <DeltaBadge delta={delta} />
        {look.hint ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={label}
            accessibilityState={{ expanded: isExplained }}
            hitSlop={8}
            onPress={onHelp}
            style={dimsWhenPressed(styles.help)}
          >
            <CircleQuestionMark size={13} color={isExplained ? colors[ink] : colors.textTertiary} />
          </AnalyticsPressable>
        ) : null}
      </View>
      <Text size="xl" weight="bold" color={ink}>
        {look.value ? t(look.value, { value }) : value.toLocaleString()}
        {look.unit ? <Text size="xs" weight="semibold" color={ink}>{` ${t(look.unit)}`}</Text> : null}
      </Text>
      <Text size="sm" color="gray600" numberOfLines={1}>
        {label}
      </Text>
      {look.hint && isExplained ? (
        <Text size="xs" color="gray600" lineFactor={1.45}>
          {t(look.hint)}
        </Text>
      ) : null}
    </View>
  );
}

/** What a figure gained or lost over the week before. */
function DeltaBadge({ delta }: { delta: number }) {
  const { colors } = useTheme();
  // An unchanged figure gets no badge, which leaves the two cases below as strictly up or down.
  if (delta === 0) return null;
  // Only a gain needs its sign written out: 4 is shown as +4, while -3 brings its own minus.
  const Trend = delta > 0 ? TrendingUp : TrendingDown;
  const color = delta > 0 ? "accentDark" : "dangerText";
  return (
    <View style={styles.delta}>
      <Trend size={12} color={colors[color]} />
      <Text size="xxs" weight="semibold" color={color}>
        {delta > 0 ? `+${delta}` : delta}
      </Text>
    </View>
  );
}

/**
 * A basis of 40% with growth puts two cards in a row, as a third would need 120%, and lets a last
 * odd card fill its row. The automatic right margin of the badge pushes the change and the help
 * button to the far edge.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
  card: { flexGrow: 1, flexBasis: "40%", gap: 2, padding: 14, borderRadius: radius.lg },
  firstLine: { flexDirection: "row", alignItems: "center", gap: 6, marginBottom: spacing.xs },
  badge: {
    width: 28,
    height: 28,
    alignItems: "center",
    justifyContent: "center",
    marginRight: "auto",
    borderRadius: 14,
  },
  help: { borderRadius: radius.full },
  delta: { flexDirection: "row", alignItems: "center", gap: 2 },
});
