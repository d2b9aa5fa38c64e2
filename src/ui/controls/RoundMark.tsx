import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";

interface RoundMarkProps {
  isChosen: boolean;
  color?: keyof ThemeColors;
}

/** Stands before a choice: an empty ring, or a disc with a check. */
export function RoundMark({ isChosen, color = "accent" }: RoundMarkProps) {
  const { colors } = useTheme();
  return isChosen ? (
    <View style={[styles.mark, { backgroundColor: colors[color] }]}>
      <Check size={14} strokeWidth={3.5} color={colors.onAccent} />
    </View>
  ) : (
    <View style={[styles.mark, styles.ring, { borderColor: colors.gray300 }]} />
  );
}

const styles = StyleSheet.create({
  mark: { width: 22, height: 22, alignItems: "center", justifyContent: "center", borderRadius: 11 },
  ring: { borderWidth: 2 },
});
