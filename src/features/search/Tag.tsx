import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

/** A short fact beside a word: its level, its status, where it belongs. */
export function Tag({ label, isAccent = false }: { label: string; isAccent?: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.tag, { backgroundColor: isAccent ? colors.accentSubtle : colors.controlFill }]}>
      <Text size="xs" weight="bold" numberOfLines={1} color={isAccent ? "accentDark" : "gray600"}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    minHeight: 24,
    maxWidth: "100%",
    flexShrink: 0,
    justifyContent: "center",
    paddingHorizontal: 9,
    borderRadius: radius.full,
  },
});
