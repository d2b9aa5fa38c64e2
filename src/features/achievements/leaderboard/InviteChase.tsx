import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import type { LeaderboardChase, LeaderboardPayload } from "./api";
import { type Cheerable, cheerableChase } from "./cheers";
import { EncourageBtn } from "./EncourageBtn";
import { RelationTag } from "./RelationTag";

interface InviteChaseProps {
  chase: NonNullable<LeaderboardPayload["inviteChase"]>;
  onCheer: (person: Cheerable) => void;
}

/** The week of whoever invited the learner, and of somebody they invited. */
export function InviteChase({ chase: { inviter, invitee }, onCheer }: InviteChaseProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.section}>
      <Text weight="bold" accessibilityRole="header">
        {t("leaderboard_my_invites")}
      </Text>
      <View style={styles.card}>
        {inviter && <ChaseRow side={inviter} relation="inviter" onCheer={onCheer} />}
        {invitee && <ChaseRow side={invitee} relation="invitee" onCheer={onCheer} />}
      </View>
    </View>
  );
}

interface ChaseRowProps {
  side: LeaderboardChase;
  relation: "inviter" | "invitee";
  onCheer: (person: Cheerable) => void;
}

function ChaseRow({ side, relation, onCheer }: ChaseRowProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { name, avatar, publicUid, uid = "", diffXp } = side;
  const xp = Math.abs(diffXp).toLocaleString();
  const gap =
    diffXp === 0 ? t("leaderboard_tied") : t(diffXp > 0 ? "leaderboard_ahead" : "leaderboard_behind", { xp });
  return (
    <View style={styles.row}>
      <PersonPicture avatar={avatar} seed={publicUid || String(uid)} size={38} />
      <View style={{ flex: 1, gap: 2 }}>
        <View style={styles.line}>
          <Text size="sm" weight="semibold" style={{ flexShrink: 1 }}>
            {name}
          </Text>
          <RelationTag relation={relation} podName={side.podName} podEmblem={side.podEmblem} />
        </View>
        <Text size="xs" color="gray500">
          {`${side.weeklyXp.toLocaleString()} XP · ${gap}`}
        </Text>
      </View>
      <EncourageBtn person={cheerableChase(side)} onCheer={onCheer} />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    card: { paddingVertical: 6, borderRadius: 20, backgroundColor: colors.surface },
    row: {
      minHeight: 58,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
    },
    line: { flexDirection: "row", alignItems: "center", gap: 6 },
  });
