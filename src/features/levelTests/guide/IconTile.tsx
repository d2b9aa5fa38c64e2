/*
 * Draws an icon on a small rounded square, where a tone name picks a pair of theme colours, one
 * for the fill and one for the icon.
 */
import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";

/** What a card is about, told by its colour: words, talking or reading. */
const TONES = {
  words: ["infoSubtle", "infoText"],
  voice: ["accentSubtle", "accentDark"],
  reading: ["cardRecommendBg", "wordHighlightText"],
} satisfies Record<string, [fill: keyof ThemeColors, ink: keyof ThemeColors]>;

export function IconTile({ icon: Icon, tone }: { icon: LucideIcon; tone: keyof typeof TONES }) {
  const { colors } = useTheme();
  // The tuple order is fill first, then ink: "voice" gives accentSubtle behind and accentDark for
  // the icon. Both are keys looked up in the current theme, so the tile follows a theme change.
  const [fill, ink] = TONES[tone];
  return (
    <View style={[styles.tile, { backgroundColor: colors[fill] }]}>
      <Icon size={18} color={colors[ink]} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { width: 32, height: 32, alignItems: "center", justifyContent: "center", borderRadius: 9 },
});
