import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { InlineDropdown } from "@/ui/sheets/InlineDropdown";
import type { SelectOption } from "@/ui/sheets/selectOption";

interface ChoiceItemProps {
  title: string;
  description: string;
  options: SelectOption[];
  value: string;
  onSelect: (value: string) => void;
  disabled?: boolean;
  showDivider?: boolean;
  /** Beside the dropdown. */
  children?: ReactNode;
}

/** A setting with a few values to choose from. */
export function ChoiceItem({ title, description, showDivider, children, ...dropdown }: ChoiceItemProps) {
  return (
    <SettingsItem
      title={title}
      description={description}
      showDivider={showDivider}
      rightElement={
        <View style={styles.choice}>
          <InlineDropdown
            {...dropdown}
            label={title}
            hideLabel
            triggerStyle={styles.dropdown}
            triggerPressedStyle={styles.pressed}
            triggerTextStyle={styles.value}
          />
          {children}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  choice: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  dropdown: { width: 128, gap: 4, paddingHorizontal: 8 },
  pressed: { opacity: 0.7 },
  // So small that "Intermédiaire" fits in a line.
  value: { fontSize: 13 },
});
