import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { bandLabel } from "./bands";

interface DifficultyPathProps {
  title: string;
  steps: { band: string; label: string; correct: number; total: number }[];
}

/** Which levels a test went through, and how that went. */
export function DifficultyPath({ title, steps }: DifficultyPathProps) {
  const { colors } = useTheme();
  if (steps.length === 0) return null;
  return (
    <View style={styles.path}>
      <Text weight="semibold" accessibilityRole="header">
        {title}
      </Text>
      <View style={styles.steps}>
        {steps.map(({ band, label, correct, total }, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two steps can be alike, and they never move
          <View key={place} style={styles.step}>
            {place > 0 ? <ChevronRight size={14} color={colors.textTertiary} /> : null}
            <View style={[styles.chip, { backgroundColor: colors.controlFill }]}>
              <Text size="sm" weight="medium">{`${bandLabel(band)} · ${label} ${correct}/${total}`}</Text>
            </View>
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  path: { gap: spacing.sm },
  steps: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 6 },
  step: { flexDirection: "row", alignItems: "center", gap: 6 },
  chip: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: radius.sm },
});
