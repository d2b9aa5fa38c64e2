/*
 * Gives a cheer its two looks: a bordered button with a quiet glove that can be pressed, and a
 * pink disc that merely carries a label for screen readers. Both take their measures from one
 * round style, so a row keeps its layout when one replaces the other. Which of them is shown is up
 * to the caller.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { BoxingGlove } from "@/ui/drawings/BoxingGlove";

/** Always a cheer, and nothing else. */
export const CHEER_PINK = "#DB2777";

/**
 * The disc, its radius and the hit slop all follow from this one number.
 */
const SIDE = 28;

export function CheerButton({ label, onPress }: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={hitSlopForSize(SIDE)}
      onPress={onPress}
      style={dimsWhenPressed([styles.round, { borderWidth: 1, borderColor: colors.border }])}
    >
      <BoxingGlove size={15} color={colors.textTertiary} />
    </AnalyticsPressable>
  );
}

/** They have been cheered today. */
export const CheeredMark = ({ label }: { label: string }) => (
  <View
    accessible
    accessibilityRole="image"
    accessibilityLabel={label}
    style={[styles.round, { backgroundColor: CHEER_PINK }]}
  >
    <BoxingGlove size={15} color="#FFFFFF" />
  </View>
);

const styles = StyleSheet.create({
  round: {
    width: SIDE,
    height: SIDE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: SIDE / 2,
  },
});
