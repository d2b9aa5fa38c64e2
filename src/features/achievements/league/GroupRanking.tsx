import ChevronDown from "lucide-react-native/icons/chevron-down";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { LeagueEntry, LeagueGroup } from "./api";
import { LeagueRow } from "./LeagueRow";
import { stayRows } from "./rankingRows";

/** Everybody who races with the learner, between the two lines that decide about a star. */
export function GroupRanking({ group, resetDay }: { group: LeagueGroup; resetDay: string }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [showAllStay, setShowAllStay] = useState(false);
  const { memberCount, promoteCount, demoteCount } = group;
  const head = [
    t("league_group_head", { count: memberCount, promote: promoteCount }),
    demoteCount > 0 && t("league_group_demote", { demote: demoteCount }),
    t("league_group_reset", { day: resetDay }),
  ];

  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text size="xs" color="gray500">
          {head.filter(Boolean).join("")}
        </Text>
      </View>
      <RankingRows {...group} showAllStay={showAllStay} onExpandStay={() => setShowAllStay(true)} />
    </View>
  );
}

interface RankingRowsProps extends Pick<LeagueGroup, "entries" | "promoteCount" | "demoteCount"> {
  /** Nobody between the two lines is folded away. */
  showAllStay: boolean;
  onExpandStay: () => void;
}

function RankingRows({ entries, promoteCount, demoteCount, showAllStay, onExpandStay }: RankingRowsProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const inZone = (zone: string) => entries.filter((entry) => entry.zone === zone);
  const [up, stay, down] = [inZone("promote"), inZone("stay"), inZone("demote")];
  return (
    <>
      <Zone entries={up} color="successSubtle" />
      {up.length > 0 && stay.length + down.length > 0 && (
        <ZoneLine label={t("league_promo_line", { count: promoteCount })} color="successText" />
      )}
      <View>
        {stayRows(stay, showAllStay).map((row) =>
          "collapsed" in row ? (
            <SafeZone key={row.rank} count={row.collapsed} onPress={onExpandStay} />
          ) : (
            <View key={row.rank} style={row.isCurrentUser && styles.own}>
              <LeagueRow entry={row} />
            </View>
          ),
        )}
      </View>
      {down.length > 0 && (
        <ZoneLine label={t("league_demo_line", { count: demoteCount })} color="dangerText" />
      )}
      <Zone entries={down} color="dangerSubtle" />
    </>
  );
}

function Zone({ entries, color }: { entries: LeagueEntry[]; color: keyof ThemeColors }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  if (entries.length === 0) return null;
  return (
    <View style={[styles.zone, { backgroundColor: colors[color] }]}>
      {entries.map((entry) => (
        <LeagueRow key={entry.rank} entry={entry} />
      ))}
    </View>
  );
}

function ZoneLine({ label, color }: { label: string; color: keyof ThemeColors }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const rule = <View style={[styles.rule, { backgroundColor: colors[color] }]} />;
  return (
    <View style={styles.line}>
      {rule}
      <Text size="xxs" weight="bold" color={color}>
        {label}
      </Text>
      {rule}
    </View>
  );
}

function SafeZone({ count, onPress }: { count: number; onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded: false }}
      onPress={onPress}
      style={dimsWhenPressed(styles.collapsed)}
    >
      <ControlText style={styles.collapsedText}>{t("league_safe_zone", { count })}</ControlText>
      <ChevronDown size={16} color={colors.gray500} />
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: spacing.xs, padding: spacing.sm, borderRadius: 20, backgroundColor: colors.surface },
    head: {
      paddingHorizontal: 12,
      paddingVertical: 9,
      borderRadius: 14,
      backgroundColor: colors.controlFill,
    },
    zone: { borderRadius: 14 },
    own: { borderRadius: 14, backgroundColor: colors.accentSubtle },
    line: { flexDirection: "row", alignItems: "center", gap: 10, paddingHorizontal: 10, paddingVertical: 4 },
    rule: { flex: 1, height: StyleSheet.hairlineWidth, opacity: 0.5 },
    collapsed: {
      minHeight: MIN_TOUCH_SIZE,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: 6,
      borderRadius: 14,
    },
    collapsedText: { fontSize: 13, fontWeight: "500", color: colors.gray500 },
  });
