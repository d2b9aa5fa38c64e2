import { StyleSheet, View, type ViewProps } from "react-native";
import { LiveView } from "@/platform/liveRegion";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";

/** The surface that groups content. */
export function AppCard({ style, ...view }: ViewProps) {
  const { colors } = useTheme();
  const Surface = view.accessibilityLiveRegion ? LiveView : View;
  return <Surface {...view} style={[styles.card, { backgroundColor: colors.surface }, style]} />;
}

const styles = StyleSheet.create({
  card: { padding: spacing.md, borderRadius: radius.lg, borderCurve: "continuous", overflow: "hidden" },
});
