import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "./Text";

const TONES = {
  neutral: ["controlFill", "gray600"],
  accent: ["accentSubtle", "accentDark"],
  success: ["successSubtle", "successText"],
  info: ["infoSubtle", "infoText"],
  warning: ["warningSubtle", "warningText"],
} satisfies Record<string, [fill: keyof ThemeColors, ink: keyof ThemeColors]>;

/** A short fact beside something: its level, its status, where it belongs. */
export function Tag({ label, tone = "neutral" }: { label: string; tone?: keyof typeof TONES }) {
  const { colors } = useTheme();
  const [fill, ink] = TONES[tone];
  return (
    <View style={[styles.tag, { backgroundColor: colors[fill] }]}>
      <Text size="xs" weight="bold" numberOfLines={1} color={ink}>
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
