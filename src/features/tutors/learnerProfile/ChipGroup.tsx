import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { ChoiceChip } from "./ChoiceChip";

interface ChipGroupProps {
  label: string;
  options: { value: string; label: string }[];
  value?: string;
  /** Called with an empty text when the chosen one is taken back. */
  onChange: (value: string) => void;
}

/** One choice, or none. */
export function ChipGroup({ label, options, value, onChange }: ChipGroupProps) {
  return (
    <View role="radiogroup" accessibilityLabel={label} style={styles.chips}>
      {options.map((option) => (
        <ChoiceChip
          key={option.value}
          label={option.label}
          isChosen={option.value === value}
          onPress={() => onChange(option.value === value ? "" : option.value)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm, marginTop: 12 },
});
