import Minus from "lucide-react-native/icons/minus";
import Plus from "lucide-react-native/icons/plus";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { mostWordsPerDraw, type WordPool } from "./wordChoice";

interface RandomWordsProps {
  pool: WordPool;
  onDraw: (count: number) => void;
}

/** Draws so many words at random in place of the chosen ones. */
export function RandomWords({ pool, onDraw }: RandomWordsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [count, setCount] = useState(5);
  const most = mostWordsPerDraw(pool);
  if (pool.own.length + pool.fallback.length === 0) return null;

  const step = (change: 1 | -1) => {
    const Icon = change > 0 ? Plus : Minus;
    const disabled = change > 0 ? count >= most : count <= 1;
    return (
      <IconTouchTarget
        accessibilityLabel={`${t("core_random_words_count")}: ${count + change}`}
        disabled={disabled}
        onPress={() => setCount(count + change)}
      >
        <Icon size={18} color={disabled ? colors.textTertiary : colors.textPrimary} />
      </IconTouchTarget>
    );
  };

  return (
    <View style={styles.section}>
      <View style={styles.row}>
        <Text size="sm" weight="semibold" style={styles.label}>
          {t("core_random_words_count")}
        </Text>
        <View style={styles.stepper}>
          {step(-1)}
          <Text weight="semibold" align="center" accessibilityLiveRegion="polite" style={styles.count}>
            {count}
          </Text>
          {step(1)}
        </View>
      </View>
      <AppButton
        title={t("core_generate_random_words")}
        variant="secondary"
        leftIcon={<RefreshCw size={18} color={colors.accent} />}
        onPress={() => onDraw(count)}
      />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    row: { flexDirection: "row", alignItems: "center", gap: spacing.md },
    label: { flex: 1 },
    stepper: {
      flexDirection: "row",
      alignItems: "center",
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    count: { minWidth: 28, fontVariant: ["tabular-nums"] },
  });
