/*
 * Draws one entry of a pod's feed: a coloured icon, a sentence with its age, and the ways to
 * respond to it. The sentence, the icon's source and the merge control come ready from the parent,
 * which knows the groups, while reactions and cheering follow from the item. Without reactions two
 * faint buttons sit on the line; once there are some, chips with counts take over in a row below,
 * which the cheer button shares. Presses go up through the callbacks, and the outcome comes back
 * in the props.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import { useState } from "react";
import { StyleSheet, type TextStyle, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { CheerButton, CheeredMark } from "@/features/achievements/pods/CheerButton";
import { feedColor, feedIconName } from "@/features/achievements/pods/feedIcons";
import { Glyph } from "@/features/achievements/pods/Glyph";
import type { PodLabels } from "@/features/achievements/pods/labels";
import { timeAgo } from "@/features/achievements/pods/podTexts";
import type { Id, PodFeedItem, PodMember, Reaction } from "@/features/achievements/pods/records";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { isLearningFeedEvent } from "./feedGroups";
import { REACTION_SIGNS, ReactionChip } from "./ReactionChip";

interface FeedEntryProps {
  /**
   * Gives the age, the actor and the reaction counts, even where the sentence speaks for a whole
   * group.
   */
  item: PodFeedItem;
  /** Its icon and colour stand for the entry. */
  iconOf: PodFeedItem;
  /**
   * The actor's name turns bold if the sentence begins with it exactly; elsewhere in the sentence
   * it stays plain.
   */
  sentence: string;
  /** The first entry of several that belong together opens and closes them. */
  merge?: { count: number; isOpen: boolean; onPress: () => void };
  /**
   * Searched for the actor, to learn whether they can be cheered and whether that has been done.
   */
  members: PodMember[];
  /**
   * The moment that the age is measured from, handed in so that the entries of a feed agree on it.
   */
  now: number;
  /**
   * Called for a press on a faint button and on a chip alike, including the learner's own; what it
   * does to the counts is settled by the caller.
   */
  onReact: (reaction: Reaction) => void;
  onEncourage: (uid: Id, name: string) => void;
  L: PodLabels;
}

export function FeedEntry({
  item,
  iconOf,
  sentence,
  merge,
  members,
  now,
  onReact,
  onEncourage,
  L,
}: FeedEntryProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { eventType, actorUid, actorName, myReaction } = item;
  // While a group is closed, iconOf can be another item than the one shown, so the colour must not
  // be taken from item.
  const color = feedColor(iconOf.iconColor);
  // Keeps the reaction from the first render and is never set again, as a measure for isNew.
  // Someone who comes with a heart and changes to fire gets true, and going back to the heart
  // gives false.
  const [reactionBefore] = useState(myReaction);
  const counts = { heart: item.heartCount, fire: item.fireCount };
  // Goes by the counts and not by the learner's own reaction, so a heart from somebody else brings
  // up the chips as well.
  const hasReactions = counts.heart > 0 || counts.fire > 0;
  // Cheering is for learning events whose actor is among the members and is not the learner. An
  // empty uid is ruled out before the search, so it cannot match a member by chance. Without a
  // match there is no button.
  const mate =
    isLearningFeedEvent(eventType) && actorUid !== ""
      ? members.find(({ uid, isMe }) => uid === actorUid && !isMe)
      : undefined;
  // Whom it is about stands out; news of the whole pod does as one.
  const start = actorName && sentence.startsWith(actorName) ? actorName : actorName ? "" : sentence;
  // The capital letter is needed, as JSX takes a lower-case tag for a built-in element.
  const Chevron = merge?.isOpen ? ChevronUp : ChevronDown;

  // The bold start and the slice after it add up to the whole sentence. For the actor "Orvo",
  // "Orvo did it" splits into a bold "Orvo" and a plain " did it"; if the sentence begins
  // otherwise, start is empty and the slice begins at 0. With no actor, start is the full sentence
  // and the slice is empty.
  return (
    <View style={styles.entry}>
      <View style={[styles.icon, { backgroundColor: color.background }]}>
        <Glyph name={feedIconName(eventType, iconOf.icon)} size={19} color={color.glyph} />
      </View>
      <View style={styles.right}>
        <View style={styles.line}>
          <Text style={styles.sentence}>
            <Text weight="bold" style={styles.sentence}>
              {start}
            </Text>
            {`${sentence.slice(start.length)} `}
            <Text size="xs" color="textSecondary" style={inOnePiece}>
              {`\u00a0${timeAgo(item.createdAt, now, L)}`}
            </Text>
          </Text>
          {merge ? (
            <AnalyticsPressable
              accessibilityRole="button"
              accessibilityLabel={merge.isOpen ? L.mergedCollapse : L.mergedTag(merge.count)}
              accessibilityState={{ expanded: merge.isOpen }}
              hitSlop={hitSlopForSize(24)}
              onPress={merge.onPress}
              style={dimsWhenPressed(styles.merge)}
            >
              <Chevron size={13} color={colors.textSecondary} />
              {merge.isOpen ? null : <ControlText style={styles.count}>{merge.count}</ControlText>}
            </AnalyticsPressable>
          ) : null}
          {hasReactions ? null : (
            <View style={styles.seeds}>
              {(["heart", "fire"] as const).map((kind) => (
                <AnalyticsPressable
                  key={kind}
                  accessibilityRole="button"
                  accessibilityLabel={REACTION_SIGNS[kind]}
                  hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
                  onPress={() => onReact(kind)}
                  style={dimsWhenPressed(styles.seed)}
                >
                  <Glyph name={kind} size={14} color={colors.textTertiary} />
                </AnalyticsPressable>
              ))}
            </View>
          )}
        </View>
        {hasReactions || mate ? (
          <View style={styles.reactions}>
            {(["heart", "fire"] as const).map((kind) =>
              counts[kind] > 0 ? (
                <ReactionChip
                  key={kind}
                  kind={kind}
                  count={counts[kind]}
                  isMine={myReaction === kind}
                  isNew={myReaction !== reactionBefore}
                  onPress={() => onReact(kind)}
                />
              ) : null,
            )}
            {mate ? (
              <View style={styles.cheer}>
                {mate.encouraged ? (
                  <CheeredMark label={L.encouraged} />
                ) : (
                  <CheerButton label={L.encourage} onPress={() => onEncourage(actorUid, actorName)} />
                )}
              </View>
            ) : null}
          </View>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Keeps an age of several words together, so that it moves to the next line as a whole. The cast
 * is there because whiteSpace is a CSS property that TextStyle does not list.
 */
const inOnePiece = { whiteSpace: "nowrap" } as TextStyle;

/**
 * The right column is at least as high as the icon, 40, so a single line of 21 stands level with
 * the icon's middle. The radii of 20 and 14 are half of 40 and 28 and have to follow those sizes
 * for the circles to stay round. A faint button is 28 high and gains 8 above and below from its
 * hitSlop, 44 in all. The automatic margin pushes the cheer button to the right end, with or
 * without chips before it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    entry: { flexDirection: "row", gap: 12, paddingVertical: 10 },
    icon: { width: 40, height: 40, alignItems: "center", justifyContent: "center", borderRadius: 20 },
    right: { flex: 1, minHeight: 40, justifyContent: "center", gap: spacing.sm },
    line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: spacing.sm, rowGap: 6 },
    sentence: { flexShrink: 1, fontSize: 15, lineHeight: 21 },
    merge: {
      minWidth: 24,
      height: 24,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: 2,
      paddingHorizontal: 6,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    count: {
      fontSize: 13,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    seeds: { flexDirection: "row", gap: spacing.sm },
    seed: {
      width: 28,
      height: 28,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: 14,
    },
    reactions: { minHeight: 28, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    cheer: { marginLeft: "auto" },
  });
