import TrendingUp from "lucide-react-native/icons/trending-up";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { LeagueEntry, LeagueStanding } from "./api";

interface DistanceStripProps {
  my: LeagueStanding;
  entries: LeagueEntry[];
}

/** How far it is to the next place. It stays in sight while the ranking scrolls. */
export function DistanceStrip({ my, entries }: DistanceStripProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  const above = entries[entries.findIndex(({ isCurrentUser }) => isCurrentUser) - 1];
  return (
    <View style={[styles.strip, isPhone ? styles.phone : styles.tablet, { paddingBottom: bottom }]}>
      <View style={styles.line}>
        {above && <TrendingUp size={18} color={colors.accent} />}
        <Text size="sm" weight="semibold" align="center" style={{ flexShrink: 1 }}>
          {above
            ? t("league_distance_above", {
                diff: (above.weekXp - my.weekXp).toLocaleString(),
                name: above.anonymous ? t("league_anonymous") : above.name,
                xp: above.weekXp.toLocaleString(),
              })
            : t("league_top_of_group")}
        </Text>
      </View>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: {
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
      backgroundColor: colors.surface,
    },
    phone: { minHeight: 60 },
    tablet: { minHeight: 56, width: "100%", maxWidth: LAYOUT_MAX_WIDTHS.generic, alignSelf: "center" },
    line: {
      flexGrow: 1,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
    },
  });
