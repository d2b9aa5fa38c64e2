import Flame from "lucide-react-native/icons/flame";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { CelebratePop } from "@/features/progress/celebrations/CelebratePop";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { useJustCompleted } from "@/features/progress/celebrations/useJustCompleted";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { useCurrentToday } from "./useCurrentToday";
import { useStreakDays } from "./useStreakDays";

interface StreakChipProps {
  onPress?: () => void;
  /** where it stands */
  variant?: "band" | "ocean" | "hero";
}

interface Look {
  fill: string;
  /** of the number, and of what is not checked in yet */
  ink: string;
  dimInk: string;
  dimFlame: string;
}

const looks: Record<
  NonNullable<StreakChipProps["variant"]>,
  (colors: ThemeColors, isPerfect: boolean) => Look
> = {
  band: (colors, isPerfect) => ({
    fill: isPerfect ? colors.warningSubtle : colors.background,
    ink: isPerfect ? colors.warningText : colors.textPrimary,
    dimInk: isPerfect ? colors.warningText : colors.textSecondary,
    dimFlame: colors.textTertiary,
  }),
  ocean: (_colors, isPerfect) => ({
    fill: "rgba(255,255,255,0.16)",
    ink: isPerfect ? "#FFD08A" : "#FFFFFF",
    dimInk: isPerfect ? "#FFD08A" : "#FFFFFF",
    dimFlame: "rgba(255,255,255,0.75)",
  }),
  hero: (colors) => ({
    fill: colors.homeHeroChipBg,
    ink: colors.homeHeroChipText,
    dimInk: colors.homeHeroChipTextDim,
    dimFlame: colors.homeHeroChipTextDim,
  }),
};

/** The days in a row, with a flame that burns once today is checked in. */
export function StreakChip({ onPress, variant = "band" }: StreakChipProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { query, today } = useCurrentToday();
  const streakDays = useStreakDays();
  const checkedToday = today?.checkedToday === true;
  useRefetchOnFocus(query.refetch);
  const isVisible = useCelebrationStore(({ homeFocused }) => homeFocused);
  const justChecked = useJustCompleted(today ? (checkedToday ? ["today"] : []) : undefined, isVisible).has(
    "today",
  );
  if (streakDays === undefined) return null;

  const look = looks[variant](colors, today?.perfectAchieved === true);
  const chip = [styles.chip, variant === "band" ? styles.band : styles.pill, { backgroundColor: look.fill }];
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t("today_panel_streak", { days: streakDays })}
      hitSlop={6}
      onPress={onPress}
      style={dimsWhenPressed(chip, 0.75)}
    >
      {checkedToday ? (
        <CelebratePop active={justChecked} delay={150} peak={1.6}>
          <Text style={styles.fire}>🔥</Text>
        </CelebratePop>
      ) : (
        <Flame size={15} strokeWidth={2} color={look.dimFlame} />
      )}
      <ControlText style={[styles.days, { color: checkedToday ? look.ink : look.dimInk }]}>
        {streakDays}
      </ControlText>
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  chip: { flexDirection: "row", alignItems: "center", gap: 3, paddingHorizontal: 10 },
  band: { minHeight: MIN_TOUCH_SIZE, borderRadius: 13 },
  pill: { minHeight: 30, borderRadius: radius.full },
  fire: { fontSize: 15 },
  days: {
    fontSize: typography.fontSize.sm,
    fontWeight: typography.fontWeight.bold,
    fontVariant: ["tabular-nums"],
  },
});
