/*
 * Draws one Lab feature as a pressable card with an icon tile, an optional experimental tag and a
 * title. The colours come from the feature's tone and the words from its message keys, while the
 * press is left to the parent. Two cards fit in a row, and the parent's layout counts on the
 * height given here.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { type LabFeature, labFeatureToneColors } from "./labFeatures";

/**
 * A minimum: a title over several lines can make the card higher. LabScreen reckons with this
 * number when the bath hangs below the last row.
 */
export const CARD_HEIGHT = 122;

export function LabCard({ feature, onPress }: { feature: LabFeature; onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The capital letter matters, since JSX would take a lower-case name for a built-in element.
  const { icon: Glyph, titleKey, tone, beta } = feature;
  // bg is used twice, for the tile behind the icon and for the large circle in the corner.
  const { bg, fg } = labFeatureToneColors(tone, colors);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t(titleKey)}
      onPress={onPress}
      style={dimsWhenPressed(styles.card)}
    >
      <View style={[styles.bubble, { backgroundColor: bg }]} />
      <View style={styles.firstLine}>
        <View style={[styles.tile, { backgroundColor: bg }]}>
          <Glyph size={22} color={fg} />
        </View>
        {beta ? <ControlText style={styles.beta}>{t("me_experimental_tag")}</ControlText> : null}
      </View>
      <ControlText style={styles.title}>{t(titleKey)}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * At 48% each, two cards leave 4% between them. The circle is 88 wide but pushed out by 30 and 34,
 * and overflow cuts it to a corner piece of 58 by 54. It is the first child, so the icon and the
 * title are drawn over it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      width: "48%",
      minHeight: CARD_HEIGHT,
      overflow: "hidden",
      justifyContent: "space-between",
      gap: spacing.sm,
      padding: 14,
      paddingBottom: 22,
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    bubble: {
      position: "absolute",
      right: -30,
      bottom: -34,
      width: 88,
      height: 88,
      borderRadius: 44,
      opacity: 0.7,
    },
    firstLine: { flexDirection: "row", alignItems: "flex-start", gap: spacing.sm },
    tile: {
      width: 46,
      height: 46,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 14,
      borderCurve: "continuous",
    },
    beta: {
      overflow: "hidden",
      marginTop: 2,
      paddingVertical: 2,
      paddingHorizontal: 8,
      borderRadius: radius.xs,
      backgroundColor: colors.controlFill,
      fontSize: typography.fontSize.xxs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.gray500,
    },
    title: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.bold,
      color: colors.textPrimary,
    },
  });
