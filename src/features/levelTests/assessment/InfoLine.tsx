import Info from "lucide-react-native/icons/info";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

interface InfoLineProps {
  text: string;
  /** Something to mind, in the colours of a warning. */
  isWarning?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function InfoLine({ text, isWarning = false, style }: InfoLineProps) {
  const { colors } = useTheme();
  const ink = isWarning ? "warningText" : "textSecondary";
  return (
    <View
      style={[styles.line, isWarning && [styles.warning, { backgroundColor: colors.warningSubtle }], style]}
    >
      <Info size={16} color={colors[ink]} style={styles.icon} />
      <Text size="sm" color={ink} lineFactor={1.45} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", gap: spacing.sm },
  warning: { padding: 12, borderRadius: radius.md },
  icon: { marginTop: 2 },
  text: { flex: 1 },
});
