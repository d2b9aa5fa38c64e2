/*
 * Shows a coloured dot and a name in a rounded pill, or nothing when there is no name.
 */
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

/** The wordbook that is being learned. */
export function LexiconPill({ name, color }: { name?: string; color?: string }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // An empty name counts as none. The return has to stay below the hooks, which must run in the
  // same order on every render.
  if (!name) return null;
  return (
    <View style={styles.pill}>
      <View style={[styles.dot, { backgroundColor: color || colors.accent }]} />
      <Text size="sm" weight="bold" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

/**
 * The name may shrink within the pill's full-width limit, so a long one is cut to its single line
 * instead of pushing past the edge.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      maxWidth: "100%",
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingVertical: 7,
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    dot: { width: 9, height: 9, borderRadius: 5 },
    name: { flexShrink: 1 },
  });
