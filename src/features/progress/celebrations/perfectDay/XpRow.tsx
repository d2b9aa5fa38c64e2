/*
 * Draws one line of an XP sum: a label, and a number that counts up to its value. The total is the
 * same line with a rule above it and stronger text.
 */
import { StyleSheet, View } from "react-native";
import { useCountUp } from "@/features/progress/celebrations/useCountUp";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";

const COUNT_MS = 800;

interface XpRowProps {
  label: string;
  value: number;
  prefix: string;
  suffix?: string;
  /** Each line begins a little after the one above it. */
  index: number;
  animate: boolean;
  total?: boolean;
}

export function XpRow({ label, value, prefix, suffix, index, animate, total = false }: XpRowProps) {
  const styles = useThemedStyles(createStyles);
  // Later lines start later: index 0 at 900 ms, index 3 at 900 + 150 * 3 = 1350 ms.
  const shown = useCountUp(value, COUNT_MS, 900 + 150 * index, animate);
  return (
    <View style={[styles.row, total && styles.total]}>
      <Text style={[styles.label, total && styles.totalText]}>{label}</Text>
      <Text style={[styles.number, total && styles.totalText]}>
        {`${prefix}${shown}${suffix ? ` ${suffix}` : ""}`}
      </Text>
    </View>
  );
}

/**
 * Digits of equal width keep the number from jittering while it counts, and a long label shrinks
 * before the number has to.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 12 },
    total: {
      marginTop: 5,
      paddingTop: 10,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    label: { flexShrink: 1, fontSize: 13, color: colors.gray600 },
    number: { fontSize: 13, fontWeight: "700", fontVariant: ["tabular-nums"], color: colors.purple },
    totalText: { fontWeight: "700", color: colors.textPrimary },
  });
