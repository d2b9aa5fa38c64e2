import ArrowDown from "lucide-react-native/icons/arrow-down";
import Award from "lucide-react-native/icons/award";
import Trophy from "lucide-react-native/icons/trophy";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import type { LeagueSeasonReceipt } from "./api";
import { Pill, ReceiptCard } from "./ReceiptCard";
import { TierBadge } from "./TierBadge";
import { seasonLabel, tierLabel } from "./tiers";

interface SeasonModalProps {
  visible: boolean;
  receipt: LeagueSeasonReceipt;
  acking: boolean;
  onAck: () => void;
}

/** How the last season ended, and where the new one begins. */
export function SeasonModal({ receipt, ...card }: SeasonModalProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { seasonId, finalTier, finalStar, resetTier, resetStar } = receipt;
  const final = tierLabel(t, finalTier, finalStar);
  const title = t("league_finished_tier", { tier: final });
  return (
    <ReceiptCard {...card} title={title} button={t("league_start_new_season")}>
      <Pill
        icon={Trophy}
        tone="warning"
        text={t("league_season_ended_label", { season: seasonId, label: seasonLabel(t, seasonId) })}
      />
      <TierBadge tier={finalTier} star={finalStar} />
      <Text size="xl" weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      <View style={styles.reset}>
        <Text size="sm" weight="semibold" color="warningText">
          {final}
        </Text>
        <ArrowDown size={16} color={colors.gray500} />
        <Text size="sm" weight="semibold" color="infoText">
          {tierLabel(t, resetTier, resetStar)}
        </Text>
        <Text size="xs" color="gray500">
          {t("league_reset_label")}
        </Text>
      </View>
      <View style={styles.shelf}>
        <Award size={16} color={colors.warningText} />
        <Text size="xs" color="gray500" style={{ flexShrink: 1 }}>
          {t("league_season_badge_shelf")}
        </Text>
      </View>
    </ReceiptCard>
  );
}

const styles = StyleSheet.create({
  reset: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", justifyContent: "center", gap: 8 },
  shelf: { flexDirection: "row", alignItems: "center", gap: 6 },
});
