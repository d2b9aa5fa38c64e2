/*
 * Draws the line above a part of the test: the title takes the free width, and the clock and the
 * progress text follow only when they are given. A clock at 0 still shows, since only an undefined
 * time hides it.
 */
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { formatClock } from "./readingTime";

interface PartHeaderProps {
  title: string;
  /** seconds */
  left?: number;
  progress?: string;
}

/**
 * In seconds, and inclusive: at 10 the clock turns to the danger colour, at 11 it is still plain.
 */
const HURRY = 10;

/** What part of the reading test this is, the time that is left and how much is done. */
export const PartHeader = ({ title, left, progress }: PartHeaderProps) => (
  <View style={styles.header}>
    <Text size="sm" weight="semibold" color="textSecondary" accessibilityRole="header" style={styles.title}>
      {title}
    </Text>
    {left === undefined ? null : (
      <Text
        accessibilityRole="timer"
        weight="bold"
        color={left <= HURRY ? "dangerText" : "textPrimary"}
        style={styles.digits}
      >
        {formatClock(left)}
      </Text>
    )}
    {progress ? (
      <Text size="sm" color="textSecondary" style={styles.digits}>
        {progress}
      </Text>
    ) : null}
  </View>
);

const styles = StyleSheet.create({
  header: { minHeight: 24, flexDirection: "row", alignItems: "center", gap: spacing.md },
  title: { flex: 1 },
  digits: { fontVariant: ["tabular-nums"] },
});
