/*
 * Shows the total it is given as a large figure over a faint, oversized copy of the mile icon,
 * both in one colour that depends on the theme; it loads nothing itself.
 */
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { NauticalMileIcon } from "@/ui/drawings/NauticalMileIcon";

/**
 * Stands outside the theme's palette, so a change of the palette does not reach it.
 */
const VIOLET = "#7c3aed";

/** All that the learner has earned. */
export function MilesCard({ total }: { total: number }) {
  // The locale decides how the digits are grouped: 12345 reads 12,345 in English.
  const { t, locale } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  // The violet is too deep for a dark card.
  const color = isDark ? colors.purple : VIOLET;
  return (
    <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}>
      <View aria-hidden pointerEvents="none" style={styles.compass}>
        <NauticalMileIcon size={132} color={color} />
      </View>
      <View style={styles.name}>
        <NauticalMileIcon size={14} color={color} />
        <Text size="sm" weight="semibold" style={{ color }}>
          {t("cg_xp_name")}
        </Text>
      </View>
      <Text style={[styles.total, { color }]}>{total.toLocaleString(locale)}</Text>
    </View>
  );
}

/**
 * The large icon is placed 22 above and 18 beyond the right edge, so the card must keep its hidden
 * overflow or the drawing would stick out.
 */
const styles = StyleSheet.create({
  card: {
    overflow: "hidden",
    gap: spacing.xs,
    padding: spacing.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 14,
    borderCurve: "continuous",
  },
  compass: { position: "absolute", top: -22, right: -18, opacity: 0.1 },
  name: { flexDirection: "row", alignItems: "center", gap: 6 },
  total: {
    fontSize: 30,
    fontWeight: typography.fontWeight.bold,
    fontVariant: ["tabular-nums"],
  },
});
