import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, SCREEN_PADDING_H, spacing, typography } from "@/theme/tokens";
import { HIT_SLOP_ICON_36 } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import type { WordbookChip } from "./wordbooks";

interface WordbookBarProps {
  chips: WordbookChip[];
  visible: ReadonlySet<string>;
  onToggle: (key: string) => void;
}

/** Chooses the wordbooks whose words light up in the text. */
export function WordbookBar({ chips, visible, onToggle }: WordbookBarProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.bar}
      contentContainerStyle={styles.chips}
    >
      {chips.map(({ key, name, color, count }) => {
        const isOn = visible.has(key);
        const text = [styles.text, isOn && { color }];
        return (
          <AnalyticsPressable
            key={key}
            accessibilityRole="checkbox"
            accessibilityLabel={`${name} ${count}`}
            accessibilityState={{ checked: isOn }}
            hitSlop={HIT_SLOP_ICON_36}
            onPress={() => onToggle(key)}
            style={dimsWhenPressed([
              styles.chip,
              isOn && { borderColor: color, backgroundColor: `${color}1A` },
            ])}
          >
            <View style={[styles.dot, { backgroundColor: color, opacity: isOn ? 1 : 0.4 }]} />
            <ControlText numberOfLines={1} style={text}>
              {name}
            </ControlText>
            <ControlText style={text}>{count}</ControlText>
          </AnalyticsPressable>
        );
      })}
    </ScrollView>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { flexGrow: 0, flexShrink: 0 },
    chips: {
      gap: spacing.sm,
      paddingHorizontal: SCREEN_PADDING_H,
      paddingTop: spacing.xs,
      paddingBottom: spacing.sm,
    },
    chip: {
      minHeight: 36,
      maxWidth: 220,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderRadius: radius.full,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    dot: { width: 8, height: 8, borderRadius: 4 },
    text: {
      flexShrink: 1,
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
  });
