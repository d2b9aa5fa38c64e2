/*
 * Draws three entries as cards side by side, the first in the middle, the second to its left and
 * the third to its right. Podium settles that order and whether the cards need room for a cheer
 * button, and PodiumCard draws a single card with colours and sizes chosen by the entry's rank. No
 * state is kept here: personOf says who can be cheered, and onCheer is handed down to the button.
 */
import Crown from "lucide-react-native/icons/crown";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import type { LeaderboardEntry } from "./api";
import type { Cheerable } from "./cheers";
import { EncourageBtn } from "./EncourageBtn";
import { RelationTag } from "./RelationTag";

type Entry = LeaderboardEntry;

interface PodiumProps {
  /** by rank */
  entries: [Entry, Entry, Entry];
  /**
   * Shown under each value as it stands, so it has to arrive translated.
   */
  unit: string;
  /**
   * Gives undefined where nobody can be cheered. It is called while rendering, up to twice for an
   * entry, so it must not have side effects.
   */
  personOf: (entry: Entry) => Cheerable | undefined;
  onCheer: (person: Cheerable) => void;
}

/** The first three. Orvo calls out the winner from the third card. */
export function Podium({ entries: [first, second, third], unit, personOf, onCheer }: PodiumProps) {
  // If only the third can be cheered, the other two cards still keep an empty slot; if none can,
  // no card has one.
  const hasActions = [first, second, third].some((entry) => personOf(entry));
  return (
    <View style={styles.podium}>
      {[second, first, third].map((entry) => (
        <View key={entry.userId} style={styles.place}>
          {entry === third && (
            <View style={styles.orvo}>
              <OrvoPicture name="megaphone" size={68} />
            </View>
          )}
          <PodiumCard
            entry={entry}
            unit={unit}
            hasActionSlot={hasActions}
            person={personOf(entry)}
            onCheer={onCheer}
          />
        </View>
      ))}
    </View>
  );
}

/**
 * Holds names of theme colours instead of the colours, so one constant works in every theme and
 * PodiumCard looks the values up in the current one.
 */
interface Look {
  fill: keyof ThemeColors;
  /**
   * For the large, faint rank behind the card's content.
   */
  numeral: keyof ThemeColors;
  /**
   * Full strength around the picture. For the card's border "33" is appended as hex alpha, 51 of
   * 255 or a fifth, which needs a theme colour written with six hex digits.
   */
  edge: keyof ThemeColors;
}

const GOLD: Look = { fill: "warningSubtle", numeral: "warningText", edge: "warning" };
const SILVER: Look = { fill: "purpleSubtle", numeral: "purple", edge: "purple" };
const BRONZE: Look = { fill: "dangerSubtle", numeral: "danger", edge: "danger" };

interface PodiumCardProps extends Pick<PodiumProps, "unit" | "onCheer"> {
  entry: Entry;
  /** One of the three can be cheered, and the cards are to stay level. */
  hasActionSlot: boolean;
  /**
   * When it is missing, the slot stays empty but keeps its height.
   */
  person?: Cheerable;
}

/**
 * The score grows into the spare height and sits at its lower end, so the values stay level when
 * one name takes two lines and another takes one. The learner's own style comes last in the list,
 * because its border has to win over the colour of the place.
 */
function PodiumCard({ entry, unit, hasActionSlot, person, onCheer }: PodiumCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const card = useThemedStyles(createCardStyles);
  // The pod's name is passed on only for the relation "pod", since RelationTag shows a name it is
  // given without looking at the relation.
  const { rank, name, avatar, userId, isCurrentUser, relationType } = entry;
  // Read from the entry and not from its position, so the crown, the gold and the larger sizes
  // follow the rank.
  const isFirst = rank === 1;
  // Every rank besides 1 and 2 ends up as BRONZE, 0 included.
  const { fill, numeral, edge } = isFirst ? GOLD : rank === 2 ? SILVER : BRONZE;
  return (
    <View
      style={[
        card.card,
        isFirst && card.first,
        { backgroundColor: colors[fill], borderColor: `${colors[edge]}33` },
        isCurrentUser && card.own,
      ]}
    >
      <View style={card.corner}>
        <Text allowFontScaling={false} style={[card.numeral, { color: colors[numeral] }]}>
          {rank}
        </Text>
      </View>
      {isFirst && <Crown size={28} color={colors.warning} fill={colors.warning} />}
      <View style={[card.ring, { borderColor: colors[edge] }]}>
        <PersonPicture avatar={avatar} seed={userId} size={isFirst ? 52 : 44} />
      </View>
      <Text size="xs" weight="bold" align="center" numberOfLines={2}>
        {isCurrentUser ? `${name} (${t("core_you")})` : name}
      </Text>
      <Text size="xxs" color="gray500" align="center" numberOfLines={2}>
        {entry.currentTitleName}
      </Text>
      <RelationTag
        relation={relationType}
        podName={relationType === "pod" ? entry.relationPodName : undefined}
        podEmblem={entry.relationPodEmblem}
      />
      <View style={card.score}>
        <Text weight="extrabold" align="center" style={isFirst ? card.firstValue : card.value}>
          {entry.value.toLocaleString()}
        </Text>
        <Text size="xxs" color="gray500" align="center">
          {unit}
        </Text>
      </View>
      {hasActionSlot && (
        <View style={card.action}>{person && <EncourageBtn person={person} onCheer={onCheer} />}</View>
      )}
    </View>
  );
}

/**
 * The cards are aligned at their lower edge, so the first one, at least 223 high against 166,
 * rises above its neighbours.
 */
const styles = StyleSheet.create({
  podium: { flexDirection: "row", alignItems: "flex-end", gap: 8 },
  place: { flex: 1 },
  // He stands on the card.
  orvo: {
    position: "absolute",
    zIndex: 1,
    bottom: "100%",
    right: 14,
    marginBottom: -10,
    pointerEvents: "none",
  },
});

/**
 * The corner layer is absolute, so the numeral takes no room from the content. It clips the
 * numeral to the inside of the border: a radius of 20 less a border of 1 gives 19.
 */
const createCardStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      minHeight: 166,
      alignItems: "center",
      gap: 3,
      paddingHorizontal: 6,
      paddingTop: 12,
      paddingBottom: 12,
      borderWidth: 1,
      borderRadius: 20,
    },
    first: { minHeight: 223, paddingTop: 14, paddingBottom: 18 },
    own: { borderWidth: 2, borderColor: colors.accentDark },
    corner: { ...StyleSheet.absoluteFill, overflow: "hidden", borderRadius: 19, pointerEvents: "none" },
    numeral: { marginLeft: 10, marginTop: -6, fontSize: 56, lineHeight: 64, fontWeight: "800", opacity: 0.2 },
    ring: { marginBottom: 4, padding: 2, borderWidth: 2, borderRadius: 999, backgroundColor: colors.surface },
    score: { flexGrow: 1, justifyContent: "flex-end", paddingTop: 4 },
    value: { fontSize: 22, lineHeight: 27, fontVariant: ["tabular-nums"] },
    firstValue: { fontSize: 29, lineHeight: 35, fontVariant: ["tabular-nums"] },
    action: { height: 26, marginTop: 4 },
  });
