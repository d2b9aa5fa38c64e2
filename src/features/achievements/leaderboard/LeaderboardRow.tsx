import Crown from "lucide-react-native/icons/crown";
import Medal from "lucide-react-native/icons/medal";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { SwipeRow } from "@/ui/controls/SwipeRow";
import { Text } from "@/ui/controls/Text";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import type { LeaderboardEntry } from "./api";
import type { Cheerable } from "./cheers";
import { CHALLENGE_COLOR, CHEER_COLOR, Cheered, ToneIcon } from "./EncourageBtn";
import { RelationTag } from "./RelationTag";

interface LeaderboardRowProps {
  entry: LeaderboardEntry;
  unit: string;
  isOwn: boolean;
  person?: Cheerable;
  onCheer: (person: Cheerable) => void;
}

/** With larger letters the name has a line of its own. */
const ROOM_FOR_BOTH = 320;

/** One line of a board. Whoever can be cheered has the action behind its right end. */
export function LeaderboardRow({ entry, unit, isOwn, person, onCheer }: LeaderboardRowProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { width, fontScale } = useWindowSize();
  const isWide = width / fontScale >= ROOM_FOR_BOTH;
  const { rank, name, avatar, userId, value, relationType } = entry;
  const podName = relationType === "pod" ? entry.relationPodName : undefined;
  const line = (
    <View style={[styles.row, isOwn && styles.own]}>
      <RankMarker rank={rank} />
      <PersonPicture avatar={avatar} seed={userId} size={38} />
      <View style={styles.texts}>
        <View style={isWide && styles.line}>
          <Text size="sm" weight="semibold" style={isWide && styles.name}>
            {isOwn ? `${name} (${t("core_you")})` : name}
          </Text>
          <Text size="sm" weight="bold" style={styles.value}>
            {`${value.toLocaleString()} `}
            <Text size="xxs" color="gray500">
              {unit}
            </Text>
          </Text>
        </View>
        <View style={styles.below}>
          <Text size="xs" color="gray500" style={{ flexShrink: 1 }}>
            {entry.currentTitleName}
          </Text>
          <RelationTag relation={relationType} podName={podName} podEmblem={entry.relationPodEmblem} />
          {person?.isCheered && <Cheered />}
        </View>
      </View>
    </View>
  );
  if (!person || person.isCheered) return line;
  const isChallenge = person.tone === "tease";
  return (
    <SwipeRow
      actions={[
        {
          label: t(isChallenge ? "leaderboard_challenge" : "leaderboard_cheer"),
          color: isChallenge ? CHALLENGE_COLOR : CHEER_COLOR,
          icon: <ToneIcon tone={person.tone} size={20} color="#FFFFFF" />,
          onPress: () => onCheer(person),
        },
      ]}
    >
      {line}
    </SwipeRow>
  );
}

function RankMarker({ rank }: { rank: number }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={rank > 0 ? `#${rank}` : "--"}
      style={styles.rank}
    >
      {rankIcon(rank, colors)}
    </View>
  );
}

function rankIcon(rank: number, colors: ThemeColors) {
  if (rank === 1) return <Crown size={20} color={colors.warning} />;
  if (rank === 2) return <Medal size={20} color={colors.textTertiary} />;
  if (rank === 3) return <Medal size={20} color={colors.warning} />;
  return (
    <Text size="xs" weight="bold" color="gray500" numberOfLines={1}>
      {rank > 0 ? `#${rank}` : "--"}
    </Text>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      minHeight: 58,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 10,
      paddingVertical: spacing.sm,
      borderWidth: 1,
      borderRadius: 14,
      borderColor: "transparent",
      backgroundColor: colors.surface,
    },
    own: { borderColor: colors.accentLight, backgroundColor: colors.accentSubtle },
    rank: { minWidth: 28, alignItems: "center" },
    texts: { flex: 1, gap: 2 },
    line: { flexDirection: "row", gap: spacing.sm },
    name: { flex: 1 },
    value: { flexShrink: 0, fontVariant: ["tabular-nums"] },
    below: { flexDirection: "row", alignItems: "center", gap: 6 },
  });
