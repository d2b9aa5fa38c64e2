import Calendar from "lucide-react-native/icons/calendar";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface HeroPlanPillProps {
  label: string;
  isCompleted: boolean;
  onPress: () => void;
}

/** How far the learner has come with the tutor's plan. */
export function HeroPlanPill({ label, isCompleted, onPress }: HeroPlanPillProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const Icon = isCompleted ? CircleCheck : Calendar;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={10}
      onPress={onPress}
      style={dimsWhenPressed(styles.pill)}
    >
      <Icon size={13} strokeWidth={2.2} color={colors.homeHeroChipText} />
      <Text size="xs" weight="bold" color="homeHeroChipText">
        {label}
      </Text>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      height: 24,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: colors.homeHeroChipBg,
    },
  });
