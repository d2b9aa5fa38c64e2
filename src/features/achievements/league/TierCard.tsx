import ChevronRight from "lucide-react-native/icons/chevron-right";
import Clock from "lucide-react-native/icons/clock";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useCountUp } from "@/features/progress/celebrations/useCountUp";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { LeagueStanding } from "./api";
import { Stars } from "./Stars";
import { StepTrack } from "./StepTrack";
import { isDarkWater, knownTier, starredName, TIER_THEMES, tierName } from "./tiers";
import type { Countdown } from "./useCountdown";
import { Water } from "./Water";

interface TierCardProps {
  my: LeagueStanding;
  /** "S0 Founding Season" */
  season: string;
  /** Until the week ends; none when nobody knows. */
  countdown?: Countdown;
  /** "Mon 08:00" */
  weekEnd: string;
  onShowTiers: () => void;
}

/** Where the learner stands, drawn as a piece of that sea. */
export function TierCard({ my, season, countdown, weekEnd, onShowTiers }: TierCardProps) {
  const { t } = useMobileCoreI18n();
  const reduceMotion = useReduceMotion();
  const miles = useCountUp(my.weekXp, 600, 0, !reduceMotion);
  const tier = knownTier(my.tierKey);
  const { icon: Icon, background, foreground } = TIER_THEMES[tier];
  const ink = { color: foreground };
  const tint = { backgroundColor: `${foreground}24` };
  const stars = tier === "hall" ? 0 : Math.max(0, my.star);
  const warning = isDarkWater(tier) ? "#FBBF24" : "#9A6700";
  const clockColor = countdown?.urgent ? warning : foreground;

  return (
    <View style={[styles.card, { backgroundColor: background }]}>
      <Water tier={tier} />
      <View style={styles.top}>
        <View style={[styles.tile, tint]}>
          <Icon size={24} color={foreground} />
        </View>
        <View style={styles.name}>
          <Text size="lg" weight="bold" accessibilityRole="header" style={ink}>
            {starredName(tierName(t, tier), stars)}
          </Text>
          {tier === "hall" ? (
            <Text size="xs" weight="semibold" style={ink}>
              {`${my.hallStars} ${t("league_hall_star_unit")}`}
            </Text>
          ) : (
            <Stars filled={Math.min(Math.floor(stars), 5)} size={14} color={foreground} />
          )}
        </View>
        {season ? (
          <View style={[styles.pill, tint]}>
            <Text size="xxs" weight="semibold" numberOfLines={1} style={ink}>
              {season}
            </Text>
          </View>
        ) : null}
      </View>

      <View>
        <Text accessibilityLabel={my.weekXp.toLocaleString()} style={[styles.miles, ink]}>
          {miles.toLocaleString()}
        </Text>
        <View style={styles.line}>
          <Text size="sm" style={[ink, styles.unit]}>
            {t("league_weekly_xp")}
          </Text>
          {countdown ? (
            <View style={styles.end}>
              <View style={styles.clock}>
                <Clock size={16} color={clockColor} />
                <Text size="sm" weight="semibold" style={{ color: clockColor }}>
                  {countdown.ended
                    ? t("league_countdown_settling")
                    : t("league_countdown", { days: countdown.days, time: countdown.hms })}
                </Text>
              </View>
              {countdown.ended ? null : (
                <Text size="xs" style={ink}>
                  {weekEnd}
                </Text>
              )}
            </View>
          ) : null}
        </View>
      </View>

      <View style={styles.line}>
        <StepTrack tier={my.tier} star={my.star} color={foreground} />
        <AnalyticsPressable
          accessibilityRole="button"
          hitSlop={hitSlopForSize(24)}
          onPress={onShowTiers}
          style={dimsWhenPressed(styles.link)}
        >
          <ControlText style={[styles.linkText, ink]}>{t("league_all_tiers")}</ControlText>
          <ChevronRight size={16} color={foreground} />
        </AnalyticsPressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: 224,
    gap: spacing.sm,
    justifyContent: "space-between",
    padding: spacing.md,
    borderRadius: radius.xl,
    overflow: "hidden",
  },
  // On the smallest phones the season goes below the name, where the creature leaves room for it.
  top: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 12, rowGap: 8 },
  tile: { width: 44, height: 44, alignItems: "center", justifyContent: "center", borderRadius: 12 },
  name: { flexGrow: 1, flexShrink: 1, flexBasis: 112, gap: 3 },
  pill: { flexShrink: 0, paddingHorizontal: 10, paddingVertical: 5, borderRadius: radius.full },
  miles: { fontSize: 48, lineHeight: 54, fontWeight: "800", fontVariant: ["tabular-nums"] },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 12 },
  unit: { flexShrink: 1, opacity: 0.8 },
  end: { alignItems: "flex-end" },
  clock: { flexDirection: "row", alignItems: "center", gap: 6 },
  link: { minHeight: 24, flexDirection: "row", alignItems: "center", gap: 2 },
  linkText: { fontSize: 14, fontWeight: "700" },
});
