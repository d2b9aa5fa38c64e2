import ArrowDown from "lucide-react-native/icons/arrow-down";
import ArrowUp from "lucide-react-native/icons/arrow-up";
import Users from "lucide-react-native/icons/users";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import type { LeagueEntry } from "./api";
import { exemptLabel } from "./tiers";

const PICTURE = 28;

export function LeagueRow({ entry }: { entry: LeagueEntry }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { rank, anonymous, isCurrentUser, exempt, zone } = entry;
  const name = anonymous ? t("league_anonymous") : entry.name;
  return (
    <View style={[styles.row, isCurrentUser && styles.own]}>
      <Text
        size="sm"
        weight={isCurrentUser ? "bold" : "regular"}
        color={isCurrentUser ? "accentDark" : "gray500"}
        align="center"
        style={styles.rank}
      >
        {rank}
      </Text>
      <Picture entry={entry} />
      <View style={styles.person}>
        <Text size="sm" weight={isCurrentUser ? "semibold" : "regular"} numberOfLines={1} style={styles.name}>
          {isCurrentUser ? `${name}${t("league_you_suffix")}` : name}
        </Text>
        {exempt && (
          <View style={styles.exempt}>
            <Text size="xxs" weight="medium" color="warningText" numberOfLines={1}>
              {exemptLabel(t, entry.exemptReason)}
            </Text>
          </View>
        )}
      </View>
      {zone === "promote" && <ArrowUp size={16} color={colors.success} />}
      {zone === "demote" && !exempt && <ArrowDown size={16} color={colors.danger} />}
      <Text size="sm" weight={isCurrentUser ? "bold" : "regular"} align="right" style={styles.miles}>
        {entry.weekXp.toLocaleString()}
      </Text>
    </View>
  );
}

function Picture({ entry: { anonymous, avatar, publicUid } }: { entry: LeagueEntry }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  if (anonymous) {
    return (
      <View style={styles.nobody}>
        <Users size={15} color={colors.gray500} />
      </View>
    );
  }
  return <PersonPicture avatar={avatar} seed={publicUid} size={PICTURE} />;
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 10,
      paddingVertical: 6,
    },
    own: {
      minHeight: 48,
      paddingHorizontal: 8.5,
      borderWidth: 1.5,
      borderRadius: 14,
      borderColor: colors.accent,
    },
    rank: { minWidth: 22, fontVariant: ["tabular-nums"] },
    nobody: {
      width: PICTURE,
      height: PICTURE,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: PICTURE / 2,
      backgroundColor: colors.controlFillBorder,
    },
    person: { flex: 1, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    name: { flexShrink: 1 },
    exempt: {
      flexShrink: 0,
      paddingHorizontal: 6,
      paddingVertical: 1,
      borderRadius: radius.full,
      backgroundColor: colors.warningSubtle,
    },
    miles: { minWidth: 40, fontVariant: ["tabular-nums"] },
  });
