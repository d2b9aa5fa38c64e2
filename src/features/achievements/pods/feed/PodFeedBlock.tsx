/*
 * Shows a pod's feed as a card of entries, with a hint above it that can be dismissed. Pages of
 * items come from usePodFeed; items without a text are dropped, the rest are grouped, and a group
 * turns into one entry or several. Which groups are open is kept here by key. Reactions go back to
 * the hook with the item's id, whereas encouraging a member is passed on to the parent.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { PodLabels } from "@/features/achievements/pods/labels";
import type { Id, PodMember } from "@/features/achievements/pods/records";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { ErrorState } from "@/ui/ErrorState";
import { useNow } from "@/ui/useNow";
import { FeedEntry } from "./FeedEntry";
import { feedText, groupFeedItems, mergedText, type PodFeedGroup } from "./feedGroups";
import { useFeedHint } from "./useFeedHint";
import { usePodFeed } from "./usePodFeed";

interface PodFeedBlockProps {
  podId: Id;
  /**
   * Used with L both to test whether an item has a text and to write that text, so the two agree.
   */
  locale: string;
  members: PodMember[];
  onEncourage: (uid: Id, name: string) => void;
  /** The learner's setting, as a page tells it that was asked for at that moment. */
  onFeedOptOut: (optOut: boolean, askedAt: number) => void;
  retryLabel: string;
  L: PodLabels;
}

/** What has happened in a pod. A member's news of one kind and day is one entry that opens. */
export function PodFeedBlock({
  podId,
  locale,
  members,
  onEncourage,
  onFeedOptOut,
  retryLabel,
  L,
}: PodFeedBlockProps) {
  const styles = useThemedStyles(createStyles);
  // load takes a cursor: 0 when retrying, nextCursor for a further page. A nextCursor of 0 means
  // that there is nothing more to offer, and the button for more goes away.
  const { items, nextCursor, isLoading, hasFailed, load, react } = usePodFeed(podId, onFeedOptOut);
  // Read once for the whole block, so that the entries measure their age from the same moment.
  const now = useNow();
  const [showsHint, dismissHint] = useFeedHint();
  // Holds group keys and not positions, so an open group stays open when other groups come in
  // before it, as long as its key is the same.
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set());
  // The filter has to come before the grouping; otherwise items that cannot be shown would add to
  // a group's count or end up as its first entry.
  const groups = groupFeedItems(items.filter((item) => feedText(item, L, locale)));

  const toggle = (key: string) =>
    setExpanded((before) => {
      // React compares state by identity, so changing the old set and returning it would bring no
      // new render.
      const after = new Set(before);
      // delete answers true if the key was there, so an open group is closed by the test itself,
      // and a closed one falls through to add.
      if (!after.delete(key)) after.add(key);
      return after;
    });

  // A closed group of 4 gives one entry with the merged sentence and the count 4. Opened, it gives
  // 4 entries with their own sentences and icons, and the first keeps the control that closes
  // them. A group of 1 gives a plain entry without that control.
  function entriesOf(group: PodFeedGroup) {
    const isOpen = expanded.has(group.key);
    const count = group.items.length;
    // The first item is part of both forms and keeps its React key, so its entry stays mounted
    // when the group opens or closes and does not lose the reaction it remembers from its first
    // render.
    const shown = count > 1 && !isOpen ? group.items.slice(0, 1) : group.items;
    // Fewer shown than counted means a closed group of several, the one case for the merged
    // sentence.
    return shown.map((item, index) => (
      <FeedEntry
        key={item.id}
        item={item}
        iconOf={isOpen ? item : group.top}
        sentence={shown.length < count ? mergedText(group, L) : feedText(item, L, locale)}
        merge={count > 1 && index === 0 ? { count, isOpen, onPress: () => toggle(group.key) } : undefined}
        members={members}
        now={now}
        onReact={(reaction) => react(item.id, reaction)}
        onEncourage={onEncourage}
        L={L}
      />
    ));
  }

  // The order of the cases matters. Groups in hand come before a failure, so when a further page
  // fails, the entries stay and the error panel does not replace them. With no groups, a failure
  // comes before the empty state, which would otherwise claim that nothing has happened. During
  // loading the empty state shows dots without the picture, and the button for more is faded and
  // disabled.
  return (
    <View>
      <Text weight="bold" accessibilityRole="header" style={styles.title}>
        {L.feedTitle}
      </Text>
      {showsHint ? (
        <View style={styles.hint}>
          <Text size="xs" color="textSecondary" lineFactor={1.45} style={{ flex: 1 }}>
            {L.feedHint}
          </Text>
          <AnalyticsPressable
            accessibilityRole="button"
            hitSlop={10}
            onPress={dismissHint}
            style={dimsWhenPressed(styles.hintOk)}
          >
            <ControlText style={styles.hintOkText}>{L.feedHintOk}</ControlText>
          </AnalyticsPressable>
        </View>
      ) : null}
      <View style={styles.card}>
        {groups.length > 0 ? (
          groups.map(entriesOf)
        ) : hasFailed ? (
          <ErrorState mode="inline" title={L.loadError} retryLabel={retryLabel} onRetry={() => load(0)} />
        ) : (
          <View style={styles.empty}>
            {isLoading ? null : <OrvoPicture name="search" size={96} />}
            <Text size="sm" color="textSecondary" align="center">
              {isLoading ? "…" : L.feedEmpty}
            </Text>
          </View>
        )}
        {groups.length > 0 && nextCursor > 0 ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityState={{ disabled: isLoading }}
            disabled={isLoading}
            onPress={() => load(nextCursor)}
            style={dimsWhenPressed([styles.more, isLoading && { opacity: 0.5 }])}
          >
            <ControlText style={styles.moreText}>{L.feedLoadMore}</ControlText>
          </AnalyticsPressable>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The empty area keeps a height of at least 96 while it holds nothing but the dots, so the card
 * does not start as a thin strip.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    title: { marginTop: 20, marginBottom: spacing.sm, fontSize: 17 },
    hint: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      marginBottom: spacing.sm,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    hintOk: { paddingVertical: 6, paddingHorizontal: 4 },
    hintOkText: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.bold,
      color: colors.accentDark,
    },
    card: { paddingVertical: 6, paddingHorizontal: 14, borderRadius: 20, backgroundColor: colors.surface },
    empty: {
      minHeight: 96,
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      padding: spacing.md,
    },
    more: { minHeight: 44, alignItems: "center", justifyContent: "center" },
    moreText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
