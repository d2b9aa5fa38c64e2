/*
 * Draws a small chip with the level code in capitals, in colours that follow the level and the
 * theme.
 */
import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { cefrColors } from "./articleLook";

/** Names the level of a text; without one there is no chip. */
export function CefrChip({ code = "" }: { code?: string }) {
  const { isDark } = useTheme();
  // Trimmed before the test, so a code of mere spaces gives no chip, and " b1 " shows as B1 in the
  // colours of b1.
  const level = code.trim();
  if (!level) return null;
  const { bg, fg } = cefrColors(level, isDark);
  return (
    <View style={{ paddingHorizontal: 6, paddingVertical: 1, borderRadius: radius.xs, backgroundColor: bg }}>
      <Text size="xxs" weight="bold" style={{ color: fg }}>
        {level.toUpperCase()}
      </Text>
    </View>
  );
}
