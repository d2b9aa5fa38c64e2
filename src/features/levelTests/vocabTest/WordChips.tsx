/*
 * Shows a titled group of words as chips, which are plain labels or checkboxes depending on
 * whether `onChange` is given. The parent owns the selection: a tap works out a new list and hands
 * it up, and the chip changes once that list comes back as `chosen`. A word left out stays in its
 * place, struck through, so it can be tapped back in.
 */
import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface WordChipsProps {
  title: string;
  icon?: LucideIcon;
  /**
   * Also picks the styles by name, so a further tone needs both its own entry and one ending in
   * `Label` in `createStyles`.
   */
  tone: "success" | "accent";
  /**
   * Words must be unique: each is the React key of its chip, and leaving one out removes every
   * equal entry from `chosen`.
   */
  words: string[];
  /** Those that are taken; without it all of them, and nobody can change that. */
  chosen?: string[];
  disabled?: boolean;
  /**
   * Gets a new array; `chosen` itself is not changed. A word taken in again goes to the end:
   * tapping a twice in [a, b, c] gives [b, c, a]. The chips keep the order of `words`.
   */
  onChange?: (chosen: string[]) => void;
}

/** Words of a report. A tap leaves one out or takes it in again. */
export function WordChips({
  title,
  icon: Icon,
  tone,
  words,
  chosen = words,
  disabled,
  onChange,
}: WordChipsProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // An empty group disappears together with its title.
  if (words.length === 0) return null;
  return (
    <View style={styles.group}>
      <View style={styles.title}>
        {Icon ? <Icon size={18} color={tone === "success" ? colors.successText : colors.accentDark} /> : null}
        <Text size="sm" weight="semibold" accessibilityRole="header" style={styles.titleText}>
          {title}
        </Text>
      </View>
      <View style={styles.chips}>
        {words.map((word) => {
          const isChosen = chosen.includes(word);
          const chip = [styles.chip, isChosen && styles[tone]];
          const label = (
            <ControlText style={[styles.label, isChosen ? styles[`${tone}Label`] : styles.leftOut]}>
              {word}
            </ControlText>
          );
          // Without a handler the chip is a plain view, so it is not offered as a checkbox that
          // can't be changed.
          if (!onChange) {
            return (
              <View key={word} style={chip}>
                {label}
              </View>
            );
          }
          // The touch area may grow only up and down; growing sideways would reach over the
          // neighbouring chips in the row.
          return (
            <AnalyticsPressable
              key={word}
              accessibilityRole="checkbox"
              accessibilityState={{ checked: isChosen, disabled }}
              disabled={disabled}
              hitSlop={{ ...hitSlopForSize(CHIP_HEIGHT), left: 0, right: 0 }}
              onPress={() => onChange(isChosen ? chosen.filter((one) => one !== word) : [...chosen, word])}
              style={dimsWhenPressed(chip)}
            >
              {label}
            </AnalyticsPressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Sets both the chip's minimum height and the touch area worked out from it, so the two change
 * together. It may stand below the component because it is read only when rendering.
 */
const CHIP_HEIGHT = 36;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    group: { gap: 12 },
    title: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    titleText: { flex: 1 },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      minHeight: CHIP_HEIGHT,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    success: { backgroundColor: colors.successSubtle },
    accent: { backgroundColor: colors.accentSubtle },
    label: { fontSize: typography.fontSize.sm },
    successLabel: { color: colors.successText },
    accentLabel: { color: colors.accentDark },
    leftOut: { color: colors.textTertiary, textDecorationLine: "line-through" },
  });
