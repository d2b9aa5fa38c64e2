import { ScrollView, StyleSheet } from "react-native";
import { spacing } from "@/theme/tokens";
import { PillTab } from "./PillTab";

export interface ShowTab {
  key: string;
  label: string;
}

interface ShowTabsProps {
  tabs: ShowTab[];
  selected: string;
  onSelect: (key: string) => void;
  /** Of the page, so that the row scrolls from edge to edge. */
  sideMargin: number;
}

/** The categories of shows. */
export function ShowTabs({ tabs, selected, onSelect, sideMargin }: ShowTabsProps) {
  return (
    <ScrollView
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={[styles.tabs, { paddingHorizontal: sideMargin }]}
    >
      {tabs.map(({ key, label }) => (
        <PillTab key={key} label={label} isSelected={key === selected} onPress={() => onSelect(key)} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  tabs: { gap: spacing.sm, paddingVertical: spacing.xs },
});
