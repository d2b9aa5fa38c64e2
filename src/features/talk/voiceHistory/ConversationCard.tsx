import ChevronRight from "lucide-react-native/icons/chevron-right";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PressableCard } from "./PressableCard";

interface ConversationCardProps {
  date: string;
  /** How long it was. */
  turns?: string;
  summary: string;
  portrait?: ReactNode;
  badge?: ReactNode;
  onPress: () => void;
}

/** A conversation that has been; opens what the tutor wrote about it. */
export function ConversationCard({ date, turns, summary, portrait, badge, onPress }: ConversationCardProps) {
  const { colors } = useTheme();
  return (
    <PressableCard onPress={onPress} style={styles.card}>
      {portrait}
      <View style={styles.texts}>
        <View style={styles.firstLine}>
          <Text weight="semibold" style={styles.date}>
            {date}
          </Text>
          {turns ? (
            <Text size="sm" color="gray500">
              {turns}
            </Text>
          ) : null}
        </View>
        {badge ? <View style={styles.badge}>{badge}</View> : null}
        {summary ? (
          <Text size="sm" color="gray500" numberOfLines={2} lineFactor={1.45}>
            {summary}
          </Text>
        ) : null}
      </View>
      <ChevronRight size={18} color={colors.textTertiary} />
    </PressableCard>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1, gap: 3 },
  firstLine: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  date: { flex: 1 },
  badge: { flexDirection: "row", marginVertical: 2 },
});
