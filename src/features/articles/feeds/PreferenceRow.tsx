/*
 * Draws a header with a label and its current summary, and below it the choices while the row is
 * open. Whether it is open is the parent's decision: a press calls `onToggle`, and the new
 * `isOpen` comes back as a prop. Once the grown row has been laid out, it reports its position
 * through `onUnfolded`, so that the parent can scroll to it.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface PreferenceRowProps {
  label: string;
  /** What is chosen now. */
  summary: string;
  /**
   * Leaves out the dividing line above; the other rows draw one.
   */
  isFirst?: boolean;
  /**
   * Also gates the layout report: folding changes the layout too, but by then this is false and
   * nothing is reported. A row that changes height while open, as when a text field appears in it,
   * reports again.
   */
  isOpen: boolean;
  onToggle: () => void;
  /** Called when its choices have room, with its place among the rows. */
  onUnfolded: (top: number) => void;
  children: ReactNode;
}

/** A line that unfolds to its choices. */
export function PreferenceRow({
  label,
  summary,
  isFirst,
  isOpen,
  onToggle,
  onUnfolded,
  children,
}: PreferenceRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View
      onLayout={({ nativeEvent }) => isOpen && onUnfolded(nativeEvent.layout.y)}
      style={!isFirst && styles.divided}
    >
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${label}: ${summary}`}
        accessibilityState={{ expanded: isOpen }}
        onPress={onToggle}
        style={dimsWhenPressed(styles.header)}
      >
        <Text size="sm" weight="medium">
          {label}
        </Text>
        <Text
          size="sm"
          align="right"
          numberOfLines={1}
          weight={isOpen ? "semibold" : "regular"}
          color={isOpen ? "accent" : "textSecondary"}
          style={styles.summary}
        >
          {summary}
        </Text>
        <View style={isOpen && styles.turned}>
          <ChevronDown size={16} color={colors.textTertiary} />
        </View>
      </AnalyticsPressable>
      {isOpen ? <View style={styles.body}>{children}</View> : null}
    </View>
  );
}

/**
 * `summary` takes the width left between label and chevron, and its single line is cut when too
 * long.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    header: { minHeight: 52, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    summary: { flex: 1, marginLeft: spacing.sm },
    turned: { transform: [{ rotate: "180deg" }] },
    body: { gap: 12, paddingBottom: spacing.md },
  });
