/*
 * Lists scenarios as rows of one card, each with its title, its description and a chevron beside a
 * tag that all rows share. A tap hands the row's id to the caller, which decides what to open.
 */
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Text } from "@/ui/controls/Text";

interface ScenarioCardProps {
  /** Where they play. */
  tag: string;
  /**
   * The ids serve as React keys and are what a tap reports, so they must be unique within one
   * card.
   */
  scenarios: { id: string; title: string; description: string }[];
  onPress: (id: string) => void;
}

/** Scripted states, one below the other. */
export function ScenarioCard({ tag, scenarios, onPress }: ScenarioCardProps) {
  // Needed only for the chevron, which takes a colour value, while the text beside it takes the
  // name of one.
  const { colors } = useTheme();
  return (
    <AppCard style={styles.rows}>
      {scenarios.map(({ id, title, description }, index) => (
        <SettingsItem
          key={id}
          title={title}
          description={description}
          showDivider={index > 0}
          onPress={() => onPress(id)}
          rightElement={
            <View style={styles.leads}>
              <Text size="xs" color="textTertiary">
                {tag}
              </Text>
              <ChevronRight size={18} color={colors.textTertiary} />
            </View>
          }
        />
      ))}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  rows: { paddingVertical: spacing.xs },
  leads: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
});
