/*
 * Shows a row of tabs and reports the key of the one that was pressed. It holds no selection
 * itself: the raised tab is the one whose key equals the given value, so nothing moves until the
 * caller passes a new value.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface SegmentedTabsProps<Key extends string> {
  /**
   * Keys have to be unique, as they serve both as React keys and as the test for what is selected.
   */
  tabs: { key: Key; label: string }[];
  value: Key;
  /**
   * Also called for a press on the tab that is already selected.
   */
  onChange: (key: Key) => void;
}

/** A strip of which one part is raised. */
export function SegmentedTabs<Key extends string>({ tabs, value, onChange }: SegmentedTabsProps<Key>) {
  const styles = useThemedStyles(createStyles);
  const { isDark, colors } = useTheme();
  // What is raised is the lighter one, in the dark too.
  const ground = isDark ? colors.background : colors.controlFillPressed;
  return (
    <View accessibilityRole="tablist" style={[styles.strip, { backgroundColor: ground }]}>
      {tabs.map(({ key, label }) => {
        // A value that matches no key leaves all the tabs flat.
        const selected = key === value;
        return (
          <AnalyticsPressable
            key={key}
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            onPress={() => onChange(key)}
            style={dimsWhenPressed([styles.segment, selected && styles.raised])}
          >
            <ControlText numberOfLines={1} style={[styles.label, selected && styles.selectedLabel]}>
              {label}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * The 6 taken off a segment's height is the strip's padding of 2 and border of 1, each counted at
 * top and bottom, so the strip as a whole comes to MIN_TOUCH_SIZE. Segments with long labels may
 * shrink, though not below 132, and the label is then cut to one line.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: {
      alignSelf: "center",
      flexDirection: "row",
      maxWidth: "100%",
      padding: 2,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: colors.border,
    },
    segment: {
      minWidth: 132,
      minHeight: MIN_TOUCH_SIZE - 6,
      flexShrink: 1,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
    },
    raised: { backgroundColor: colors.surface, ...shadows.sm },
    label: { fontSize: typography.fontSize.sm, color: colors.textSecondary },
    selectedLabel: { fontWeight: typography.fontWeight.semibold, color: colors.textPrimary },
  });
