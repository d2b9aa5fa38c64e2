/*
 * Shows two figures drawn from the invite, everybody who was invited and those who completed, as
 * tiles that both call onOpenList. The card derives its numbers on each render and leaves it to
 * its parent to open the list.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { GamificationInvite } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";

interface InviteStatsCardProps {
  invite: GamificationInvite;
  onOpenList: () => void;
}

/** How many friends came, each figure a way to their names. */
export function InviteStatsCard({
  invite: { invitedCount, pendingCount },
  onOpenList,
}: InviteStatsCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // invitedCount holds those who completed, so the pending ones are added for the first tile: 3
  // and 2 show as 5 and 3.
  const all = invitedCount + pendingCount;
  // Shared by both tiles, so with 0 completed and 2 pending the second can still be pressed. They
  // are disabled together, when nobody was invited.
  const tile = { disabled: all === 0, onPress: onOpenList };
  return (
    <AppCard>
      <SectionTitle>{t("user_invite_stats")}</SectionTitle>
      <View style={styles.row}>
        <Tile label={t("user_invited")} count={all} {...tile} />
        <View style={{ width: StyleSheet.hairlineWidth, backgroundColor: colors.border }} />
        <Tile label={t("user_completed")} count={invitedCount} {...tile} />
      </View>
    </AppCard>
  );
}

interface TileProps {
  label: string;
  count: number;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The accessibility label joins name and number, so a screen reader speaks them as one button. The
 * colour follows the tile's own count, not whether it can be pressed.
 */
function Tile({ label, count, disabled, onPress }: TileProps) {
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${label} ${count}`}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed(styles.tile)}
    >
      <Text size="xxl" weight="bold" color={count > 0 ? "accentDark" : "textPrimary"}>
        {count}
      </Text>
      <Text size="sm" color="gray500">
        {label}
      </Text>
    </AnalyticsPressable>
  );
}

/**
 * Equal flex gives both tiles the same width and keeps the hairline between them in the middle.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: spacing.sm },
  tile: { flex: 1, alignItems: "center", gap: 2, paddingVertical: 12, borderRadius: radius.md },
});
