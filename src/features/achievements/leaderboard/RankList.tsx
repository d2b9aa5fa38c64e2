/*
 * Lays out one board from its payload: a podium for the first three, rows for the rest of the top
 * ten, and below them the learner's own surroundings when they are not in that top. With fewer
 * than three entries there is no podium and all of them become rows. The podium and the rows share
 * personOf, so everybody is compared with the same own value. The comparison with inviter and
 * invitee comes last.
 */
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { LeaderboardEntry, LeaderboardPayload } from "./api";
import { type Cheerable, cheerableEntry } from "./cheers";
import { InviteChase } from "./InviteChase";
import { LeaderboardRow } from "./LeaderboardRow";
import { Podium } from "./Podium";

/**
 * Entries past this are cut even if the server sends them, and a learner beyond the cut counts as
 * outside.
 */
const TOP = 10;
/** With fewer learners a share of them says nothing. */
const ENOUGH_LEARNERS = 5;

interface RankListProps {
  board: LeaderboardPayload;
  unit: string;
  /**
   * Not enough by itself: the payload must also hold an inviter or an invitee.
   */
  showsInvites: boolean;
  onCheer: (person: Cheerable) => void;
}

/** The podium, the rest of the top, and the learner's own place. */
export function RankList({ board, unit, showsInvites, onCheer }: RankListProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { currentUserEntry: own, neighbors, beatPercent, totalCount, inviteChase } = board;
  const top = board.entries.slice(0, TOP);
  const [first, second, third] = top;
  // Set only when all three places are filled. The tuple is readonly, which is why Podium is given
  // a copy.
  const podium = first && second && third && ([first, second, third] as const);
  // Ten entries leave seven rows under the podium; two entries give two rows and no podium.
  const lines = podium ? top.slice(3) : top;
  // Compared by userId, because the own entry is read separately and is not the same object as the
  // one in the list.
  const isOutside = own !== undefined && !top.some(({ userId }) => userId === own.userId);
  // Being ahead of 80 percent is left out among 4 learners and shown among 5; 0 percent is never
  // shown.
  const beat =
    beatPercent > 0 && totalCount >= ENOUGH_LEARNERS
      ? t("leaderboard_beat_percent", { pct: beatPercent })
      : undefined;

  // Without an own entry the comparison is with 0, so anybody with a positive value counts as
  // ahead.
  const personOf = (entry: LeaderboardEntry) => cheerableEntry(entry, own?.value ?? 0);
  // The lone own row passes true and does not depend on the entry's flag. Lists must call this
  // through an arrow function, or map would pass its index as isOwn.
  const row = (entry: LeaderboardEntry, isOwn = entry.isCurrentUser) => (
    <LeaderboardRow
      key={entry.userId}
      entry={entry}
      unit={unit}
      isOwn={isOwn}
      person={personOf(entry)}
      onCheer={onCheer}
    />
  );

  return (
    <>
      {podium && <Podium entries={[...podium]} unit={unit} personOf={personOf} onCheer={onCheer} />}
      {(lines.length > 0 || isOutside) && (
        <View style={styles.card}>
          {lines.map((entry) => row(entry))}
          {isOutside && (
            <>
              <Text aria-hidden color="gray500" align="center">
                {neighbors.length > 0 ? "⋯" : "..."}
              </Text>
              {neighbors.length > 0 && (
                <View style={styles.position}>
                  <Text size="sm" weight="bold" accessibilityRole="header">
                    {t("leaderboard_my_position")}
                  </Text>
                  {beat && (
                    <Text
                      size="xs"
                      weight="semibold"
                      color="successText"
                      align="right"
                      style={{ flexShrink: 1 }}
                    >
                      {beat}
                    </Text>
                  )}
                </View>
              )}
              {neighbors.length > 0 ? neighbors.map((entry) => row(entry)) : row(own, true)}
            </>
          )}
        </View>
      )}
      {own && !isOutside && beat && (
        <Text size="xs" weight="semibold" color="successText" align="center">
          {beat}
        </Text>
      )}
      {showsInvites && inviteChase && (inviteChase.inviter || inviteChase.invitee) && (
        <InviteChase chase={inviteChase} onCheer={onCheer} />
      )}
    </>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 2, padding: 6, borderRadius: 20, backgroundColor: colors.surface, overflow: "hidden" },
    position: {
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      gap: spacing.sm,
      paddingHorizontal: 10,
      paddingVertical: 6,
    },
  });
