import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";

interface SetupChoiceProps {
  icon: LucideIcon;
  title: string;
  description: string;
  selected: boolean;
  onSelect: () => void;
}

/** One of two ways, side by side. */
export function SetupChoice({ icon: Icon, title, description, selected, onSelect }: SetupChoiceProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="radio"
      accessibilityLabel={title}
      accessibilityHint={description}
      accessibilityState={{ checked: selected, selected }}
      onPress={onSelect}
      style={dimsWhenPressed([styles.choice, selected && styles.selected], 0.85)}
    >
      <View style={[styles.tile, selected && styles.selectedTile]}>
        <Icon size={18} color={selected ? "#FFFFFF" : colors.textSecondary} />
      </View>
      <Text size="sm" weight="bold">
        {title}
      </Text>
      <Text size="xs" color="textSecondary" lineFactor={1.4}>
        {description}
      </Text>
    </AnalyticsPressable>
  );
}

interface SetupSwitchProps {
  icon: LucideIcon;
  title: string;
  description: string;
  value: boolean;
  onChange: (value: boolean) => void;
}

export function SetupSwitch({ icon: Icon, title, description, value, onChange }: SetupSwitchProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.row}>
      <View style={[styles.tile, styles.tinted]}>
        <Icon size={18} color={colors.accent} />
      </View>
      <View style={styles.texts}>
        <Text size="sm" weight="bold">
          {title}
        </Text>
        <Text size="xs" color="textSecondary" lineFactor={1.4}>
          {description}
        </Text>
      </View>
      <Switch value={value} onValueChange={onChange} label={title} />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    choice: {
      flex: 1,
      gap: 6,
      padding: 12,
      borderWidth: 1.5,
      borderColor: colors.border,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    tile: {
      width: 34,
      height: 34,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 10,
      backgroundColor: colors.controlFill,
    },
    tinted: { backgroundColor: colors.accentSubtle },
    selectedTile: { backgroundColor: colors.accent },
    row: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      padding: 12,
      borderRadius: radius.lg,
      backgroundColor: colors.surfaceSunken,
    },
    texts: { flex: 1, gap: 2 },
  });
