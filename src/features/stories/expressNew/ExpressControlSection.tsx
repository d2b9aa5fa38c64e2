/*
 * Draws a card whose header shows a label and the current choice, and unfolds the choices below it
 * on a press. It knows nothing of the choices themselves: the caller passes them as children,
 * marks the active one and hands in the new label after a change. Only whether the card is open is
 * kept here.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/**
 * The strings arrive translated; this component looks up no messages.
 */
interface ExpressControlSectionProps {
  label: string;
  /** the current choice */
  selectedLabel: string;
  /** what it means */
  description?: string;
  /** how it compares with the learner's own level */
  baselineHint?: string;
  /**
   * Locks the header and dims the card. The children are not reached by it, so the caller has to
   * disable them too.
   */
  disabled: boolean;
  /** the choices */
  children: ReactNode;
}

/** One choice, told in a line until it is opened. */
export function ExpressControlSection(props: ExpressControlSectionProps) {
  const { label, selectedLabel, description, baselineHint, disabled, children } = props;
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Each section has its own state: it starts closed, opening one leaves the others as they are,
  // and a choice does not close it.
  const [expanded, setExpanded] = useState(false);
  const Chevron = expanded ? ChevronUp : ChevronDown;
  // Description and hint belong to the opened body, and a missing or empty one takes no room
  // there. Being disabled does not fold an open card; it only stops the header from changing it.
  // The visible label also names the radio group for screen readers.
  return (
    <View style={[styles.card, disabled && styles.disabled]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded, disabled }}
        disabled={disabled}
        onPress={() => setExpanded(!expanded)}
        style={dimsWhenPressed(styles.header)}
      >
        <View style={styles.texts}>
          <Text size="sm" color="gray500">
            {label}
          </Text>
          <Text weight="semibold">{selectedLabel}</Text>
        </View>
        <Chevron size={20} color={colors.textTertiary} />
      </AnalyticsPressable>
      {expanded ? (
        <View style={styles.body}>
          <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.chips}>
            {children}
          </View>
          {description ? (
            <Text size="sm" color="gray500" lineFactor={1.4}>
              {description}
            </Text>
          ) : null}
          {baselineHint ? (
            <Text size="xs" color="warningText">
              {baselineHint}
            </Text>
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/**
 * The header keeps a minimum height, so it stays easy to press and can still grow with larger
 * text.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { borderRadius: radius.lg, borderCurve: "continuous", backgroundColor: colors.surface },
    disabled: { opacity: 0.5 },
    header: {
      minHeight: 64,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingVertical: 10,
      paddingHorizontal: spacing.md,
    },
    texts: { flex: 1, gap: 2 },
    body: { gap: 10, paddingHorizontal: spacing.md, paddingBottom: spacing.md },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.xs },
  });
