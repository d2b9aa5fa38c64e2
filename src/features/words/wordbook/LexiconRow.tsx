/*
 * Lays out a lexicon as a line with a mark, a name, optional details and an optional end, and
 * gives such lines a shared card. The row holds no state: its look and whether it can be pressed
 * follow from the props.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/** Lexicons to choose from, each on a line. */
export function LexiconCard({ children }: { children: ReactNode }) {
  const styles = useThemedStyles(createStyles);
  return <View style={styles.card}>{children}</View>;
}

interface LexiconRowProps {
  name: string;
  /** Stands before the name, in the lexicon's colour. */
  mark: ReactNode;
  /** Under the name. */
  details?: ReactNode;
  end?: ReactNode;
  /**
   * The first row goes without a divider, so lines run between rows and not along the upper edge
   * of the card.
   */
  isFirst: boolean;
  selected?: boolean;
  disabled?: boolean;
  /** Its work is under way. */
  busy?: boolean;
  pressedOpacity: number;
  /** Without it the line cannot be pressed. */
  onPress?: () => void;
}

export function LexiconRow({
  name,
  mark,
  details,
  end,
  isFirst,
  selected = false,
  disabled = false,
  busy = false,
  pressedOpacity,
  onPress,
}: LexiconRowProps) {
  const styles = useThemedStyles(createStyles);
  // Being disabled dims the row; being busy does not, though it blocks the press just the same.
  // That way the spinner at the end of a working row stays at full strength.
  const look = [
    styles.row,
    !isFirst && styles.divided,
    selected && styles.selected,
    disabled && styles.disabled,
  ];
  const content = (
    <>
      {mark}
      <View style={styles.texts}>
        <Text weight="semibold" numberOfLines={1}>
          {name}
        </Text>
        {details}
      </View>
      {end}
    </>
  );
  // A row without `onPress` becomes a plain view, with no button role and no state for screen
  // readers, but it keeps the selected and disabled looks.
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ selected, disabled: disabled || busy, busy }}
      disabled={disabled || busy}
      onPress={onPress}
      style={dimsWhenPressed(look, pressedOpacity)}
    >
      {content}
    </AnalyticsPressable>
  );
}

/**
 * The card clips its content, or the tint of a selected first or last row would stick out over the
 * rounded corners. Rows have a minimum height rather than a fixed one, so details of two lines can
 * make them taller.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      overflow: "hidden",
      borderRadius: radius.lg,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    row: {
      minHeight: 64,
      flexDirection: "row",
      alignItems: "center",
      gap: 14,
      paddingVertical: 10,
      paddingHorizontal: spacing.md,
    },
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    selected: { backgroundColor: colors.accentSubtle },
    disabled: { opacity: 0.55 },
    texts: { flex: 1, gap: 2 },
  });
