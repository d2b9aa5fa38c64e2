/*
 * Folds a fixed table of earning rules behind a line that opens and closes it. The table is built
 * when the module loads, before there is a translator, so it holds message keys and functions that
 * take one. EarningRules calls them as it renders and hands finished text to each row. Its one
 * state, isOpen, decides both whether the table is mounted and which way the chevron points.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import { useEffect, useState } from "react";
import { Animated, type ColorValue, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { MessageKey, Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";

/**
 * Milliseconds for the quarter turn of the chevron; the table itself appears at once.
 */
const CHEVRON_MS = 180;

/**
 * Takes the number first and the translator later, so a rule can be written as aDay(70) before the
 * language is known.
 */
const aDay = (count: number) => (t: Translator) => t("cg_daily_cap", { count });

/** What is told of the rules; the server applies them. */
const RULES: {
  /**
   * Serves as the key of the row, too, so a name may stand in the table only once.
   */
  name: MessageKey;
  /**
   * A string is shown as it stands in every language; a function is for an amount that needs
   * words, such as the one with a count of 5.
   */
  amount: string | ((t: Translator) => string);
  cap: (t: Translator) => string;
}[] = [
  { name: "cg_b_review", amount: "+2", cap: aDay(70) },
  { name: "cg_b_mark", amount: "+1", cap: aDay(15) },
  { name: "cg_b_read", amount: "+15", cap: aDay(45) },
  { name: "cg_b_voice", amount: (t) => t("cg_xp_per_min", { count: 5 }), cap: aDay(60) },
  { name: "cg_b_lesson", amount: "+10", cap: aDay(40) },
  { name: "cg_b_express", amount: "+10", cap: aDay(30) },
  { name: "cg_b_checkin", amount: "+10", cap: (t) => t("cg_daily_once") },
  { name: "cg_b_checkin_streak", amount: "+5~30", cap: (t) => t("cg_streak_by_days") },
  { name: "cg_b_pod", amount: "+2", cap: (t) => t("cg_pod_cap") },
];

/** How much everything earns, behind a line that opens it. */
export function EarningRules() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setIsOpen(!isOpen)}
        style={dimsWhenPressed(styles.toggle)}
      >
        <Text size="sm" weight="medium" color="gray500" style={styles.name}>
          {t("cg_xp_rules_title")}
        </Text>
        <AnimatedChevron open={isOpen} color={colors.gray500} />
      </AnalyticsPressable>
      {isOpen ? (
        <View style={[styles.table, { backgroundColor: colors.surface }]}>
          {RULES.map(({ name, amount, cap }) => (
            <RuleRow
              key={name}
              name={t(name)}
              amount={typeof amount === "string" ? amount : amount(t)}
              cap={cap(t)}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * The name takes the width that the amount and the fixed 96 of the cap leave over, so the caps
 * line up from row to row. An empty amount draws nothing.
 */
function RuleRow({ name, amount, cap }: { name: string; amount: string; cap: string }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.rule, { borderColor: colors.border }]}>
      <Text size="sm" style={styles.name}>
        {name}
      </Text>
      {amount ? (
        <Text size="sm" weight="bold" color="successText">
          {amount}
        </Text>
      ) : null}
      <Text size="xs" color="gray500" align="right" style={styles.cap}>
        {cap}
      </Text>
    </View>
  );
}

/** Points down while something is open, else to the right. */
function AnimatedChevron({ open, color }: { open: boolean; color: ColorValue }) {
  // With reduced motion the turn still runs, but in no time, so the chevron ends where it should.
  const duration = useReduceMotion() ? 0 : CHEVRON_MS;
  // Begins at the value that fits the first state, so nothing turns when the chevron first
  // appears.
  const turned = useAnimatedValue(open ? 1 : 0);
  // The cleanup stops a turn that is still running before the next one starts, as after a quick
  // second tap, and when the chevron is unmounted.
  useEffect(() => {
    const turn = timing(turned, { toValue: open ? 1 : 0, duration });
    turn.start();
    return () => turn.stop();
  }, [turned, open, duration]);
  // The icon points down by itself: 1 leaves it unturned, 0 turns it back by a quarter so that it
  // points right, and 0.5 on the way is -45deg.
  const rotate = turned.interpolate({ inputRange: [0, 1], outputRange: ["-90deg", "0deg"] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <ChevronDown size={16} color={color} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  toggle: {
    minHeight: 44,
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingHorizontal: spacing.xs,
    borderRadius: radius.sm,
  },
  name: { flex: 1 },
  table: { paddingHorizontal: spacing.md, borderRadius: 14, borderCurve: "continuous" },
  rule: {
    minHeight: 44,
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingVertical: spacing.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  cap: { width: 96 },
});
