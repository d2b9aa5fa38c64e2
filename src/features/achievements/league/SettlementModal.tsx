import Sparkles from "lucide-react-native/icons/sparkles";
import Star from "lucide-react-native/icons/star";
import Trophy from "lucide-react-native/icons/trophy";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import type { LeagueSettlementReceipt } from "./api";
import { PromotionScene } from "./PromotionScene";
import { Pill, ReceiptCard } from "./ReceiptCard";
import { tierLabel } from "./tiers";

interface SettlementModalProps {
  visible: boolean;
  receipt: LeagueSettlementReceipt;
  acking: boolean;
  onAck: () => void;
}

/** How the last week ended. */
export function SettlementModal({ receipt, ...card }: SettlementModalProps) {
  const { t } = useMobileCoreI18n();
  return receipt.movement === "promote" ? (
    <Promotion receipt={receipt} {...card} />
  ) : receipt.movement === "demote" ? (
    <QuietEnd
      {...card}
      icon="trophy"
      title={t("league_rough_current")}
      text={t("league_demote_desc", { tier: tierLabel(t, receipt.toTier, receipt.toStar) })}
    />
  ) : (
    <QuietEnd {...card} icon="star" title={t("league_held_rank")} text={t("league_steady_desc")} />
  );
}

function Promotion({ receipt, ...card }: SettlementModalProps) {
  const { t } = useMobileCoreI18n();
  const { fromTier, fromStar, toTier, toStar, finalRank, groupSize, starDelta } = receipt;
  const to = tierLabel(t, toTier, toStar);
  const title = t("league_promoted_to", { tier: to });
  const beat = finalRank > 0 && groupSize > 0 ? groupSize - finalRank : 0;
  const place =
    t("league_group_rank", { rank: finalRank }) + (beat > 0 ? t("league_group_beat", { beat }) : "");
  return (
    <ReceiptCard
      {...card}
      title={title}
      button={t("league_keep_going")}
      picture={<PromotionScene tier={toTier} star={toStar} />}
    >
      <Pill tone="success" text={t("league_settle_promoted")} />
      <Text size="xl" weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      <Text size="sm" color="gray500" align="center">
        {`${tierLabel(t, fromTier, fromStar)} → ${to}`}
      </Text>
      {finalRank > 0 && <Pill icon={Trophy} tone="warning" text={place} />}
      {starDelta > 1 && (
        <Pill icon={Sparkles} tone="success" text={t("league_stars_this_week", { n: starDelta })} />
      )}
    </ReceiptCard>
  );
}

interface QuietEndProps extends Omit<SettlementModalProps, "receipt"> {
  icon: "trophy" | "star";
  title: string;
  text: string;
}

function QuietEnd({ icon, title, text, ...card }: QuietEndProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <ReceiptCard {...card} title={title} button={t("league_next_week")}>
      <View style={[styles.icon, { backgroundColor: colors.warningSubtle }]}>
        {icon === "trophy" ? (
          <Trophy size={30} color={colors.warning} />
        ) : (
          <Star size={30} color={colors.warning} fill={colors.warning} />
        )}
      </View>
      <Text size="xl" weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      <Text size="sm" color="gray500" align="center" lineFactor={1.5}>
        {text}
      </Text>
    </ReceiptCard>
  );
}

const styles = StyleSheet.create({
  icon: { width: 68, height: 68, alignItems: "center", justifyContent: "center", borderRadius: 34 },
});
