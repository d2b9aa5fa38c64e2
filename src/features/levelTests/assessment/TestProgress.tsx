/*
 * Draws a label and a counter on one line, a bar below them and, if there is one, a note.
 * Everything comes in ready to show; nothing is computed here.
 */
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";

interface TestProgressProps {
  label: string;
  counter: string;
  /**
   * Handed to the bar as it is, without a clamp.
   */
  percent: number;
  note?: string;
}

/** How far the learner is in a part of a test. */
export const TestProgress = ({ label, counter, percent, note }: TestProgressProps) => (
  <View style={styles.progress}>
    <View style={styles.line}>
      <Text size="sm" weight="semibold" color="textSecondary">
        {label}
      </Text>
      <Text size="sm" weight="bold" style={styles.counter}>
        {counter}
      </Text>
    </View>
    <ProgressBar percent={percent} />
    {note ? (
      <Text size="sm" color="accentDark">
        {note}
      </Text>
    ) : null}
  </View>
);

/**
 * Digits of equal width keep the counter from shifting sideways as its numbers change.
 */
const styles = StyleSheet.create({
  progress: { gap: spacing.sm },
  line: { flexDirection: "row", justifyContent: "space-between", gap: spacing.sm },
  counter: { fontVariant: ["tabular-nums"] },
});
