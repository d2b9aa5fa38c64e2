/*
 * Draws one line of a pod's ranking and collects the swipe actions that fit the member. The
 * learner's own line gets none; others can be cheered if that has not happened yet, and removed if
 * the learner owns the pod. A press merely hands the member's id and name to the parent, which
 * decides what follows. The row keeps no state, so a changed member or a changed owner flag shows
 * with the next render.
 */
import UserMinus from "lucide-react-native/icons/user-minus";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { type SwipeAction, SwipeRow } from "@/ui/controls/SwipeRow";
import { Text } from "@/ui/controls/Text";
import { BoxingGlove } from "@/ui/drawings/BoxingGlove";
import { Avatar } from "./Avatar";
import { CHEER_PINK } from "./CheerButton";
import type { PodLabels } from "./labels";
import type { Id, PodMember } from "./records";

interface MemberRowProps {
  member: PodMember;
  /** from 0 */
  idx: number;
  /** The learner owns the pod. */
  isOwner: boolean;
  onEncourage: (uid: Id, name: string) => void;
  onKick: (uid: Id, name: string) => void;
  L: PodLabels;
}

/** A member and their place. Behind the line lies what the learner can do with them. */
export function MemberRow({ member, idx, isOwner, onEncourage, onKick, L }: MemberRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // publicUid serves just as the seed of the picture, and uid steps in where it is empty or 0. The
  // callbacks are given uid.
  const { uid, publicUid, name, avatar, role, currentLevel, weeklyXp, isMe, encouraged } = member;
  // Filled anew on each render, the cheer before the removal. An owner sees both for a member who
  // was not cheered, and the removal alone after that; for anyone else the list is then empty.
  const actions: SwipeAction[] = [];
  if (!isMe && !encouraged) {
    actions.push({
      label: L.encourage,
      color: CHEER_PINK,
      icon: <BoxingGlove size={20} color="#FFFFFF" />,
      onPress: () => onEncourage(uid, name),
    });
  }
  if (!isMe && isOwner) {
    actions.push({
      label: L.kick,
      color: colors.danger,
      icon: <UserMinus size={20} color="#FFFFFF" />,
      onPress: () => onKick(uid, name),
    });
  }
  // The place is the index plus 1, so the first member reads 1. The owner's role takes the spot of
  // the level, and a week without miles is shown in a fainter colour.
  return (
    <SwipeRow actions={actions} actionWidth={52} style={styles.place}>
      <View style={[styles.line, isMe && styles.own]}>
        <Text size="sm" color="textSecondary" align="center" style={styles.position}>
          {idx + 1}
        </Text>
        <Avatar name={name} avatar={avatar} seed={String(publicUid || uid)} />
        <View style={styles.who}>
          <Text weight={isMe ? "bold" : "regular"} numberOfLines={1} style={styles.name}>
            {name}
            {isMe ? L.youSuffix : null}
          </Text>
          <Text size="xs" color="textSecondary">
            {role === "owner" ? L.owner : `Lv.${currentLevel}`}
          </Text>
        </View>
        <Text weight="bold" color={weeklyXp === 0 ? "textTertiary" : "textPrimary"} style={styles.miles}>
          {weeklyXp}
        </Text>
      </View>
    </SwipeRow>
  );
}

/**
 * The line has a fill of its own because the actions lie behind it. In the style list own comes
 * after line, so its accent replaces that fill on the learner's row. Tabular figures are equally
 * wide, which keeps the miles in line from row to row.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    place: { marginHorizontal: 6, borderRadius: 12 },
    line: {
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 10,
      borderRadius: 12,
      backgroundColor: colors.surface,
    },
    own: { backgroundColor: colors.accentSubtle },
    position: { minWidth: 18 },
    who: { flex: 1, flexDirection: "row", alignItems: "baseline", gap: spacing.sm },
    name: { flexShrink: 1, fontSize: 15 },
    miles: { fontSize: 15, fontVariant: ["tabular-nums"] },
  });
