import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { bandLabel } from "./bands";
import { TestError } from "./TestIntro";

interface LevelPickProps {
  kind: "reading" | "listening";
  error: string;
  isStarting: boolean;
  /** Starts the test around a level. */
  onPick: (band: string) => void;
}

const STARTING_BANDS = ["a2", "b1", "b2", "c1"] as const;

/** For those whose level nobody knows yet: they say what they can do, and the test begins there. */
export function LevelPick({ kind, error, isStarting, onPick }: LevelPickProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.pick}>
      <Text weight="semibold" accessibilityRole="header">
        {t(`assessment_${kind}_pick_level`)}
      </Text>
      <Text size="sm" color="textSecondary" lineFactor={1.45}>
        {t(`assessment_${kind}_pick_level_hint`)}
      </Text>
      {STARTING_BANDS.map((band) => (
        <AnalyticsPressable
          key={band}
          accessibilityRole="button"
          accessibilityState={{ disabled: isStarting }}
          disabled={isStarting}
          onPress={() => onPick(band)}
          style={dimsWhenPressed([styles.row, isStarting && styles.waiting])}
        >
          <View style={styles.chip}>
            <ControlText style={styles.band}>{bandLabel(band)}</ControlText>
          </View>
          <ControlText style={styles.label}>{t(`guide_sr_${kind}_${band}`)}</ControlText>
        </AnalyticsPressable>
      ))}
      <TestError text={error} />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pick: { gap: spacing.sm },
    row: {
      minHeight: 52,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingVertical: 10,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
    },
    waiting: { opacity: 0.5 },
    chip: {
      minWidth: 40,
      alignItems: "center",
      paddingVertical: 4,
      borderRadius: radius.sm,
      backgroundColor: colors.accentSubtle,
    },
    band: { fontSize: typography.fontSize.sm, fontWeight: "700", color: colors.accentDark },
    label: { flex: 1, fontSize: typography.fontSize.sm, lineHeight: 20, color: colors.textPrimary },
  });
