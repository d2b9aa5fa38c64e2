/*
 * Greets a learner without a pod with the mascot, a short text, a button to create one and a way
 * in by invite code. Creating is handed to the parent. The code field starts out hidden behind an
 * underlined link; a press swaps the link for the InviteCode block, which looks up and joins by
 * itself.
 */
import Plus from "lucide-react-native/icons/plus";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { PodLabels } from "@/features/achievements/pods/labels";
import type { MyPods } from "@/features/achievements/pods/records";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { levelHint } from "./createRule";
import { InviteCode } from "./InviteCode";
import { OrvoDisc } from "./OrvoDisc";

interface PodEmptyStateProps {
  /**
   * Decides both whether the create button works and whether a level hint stands under it.
   */
  mine: MyPods;
  onCreate: () => void;
  /**
   * Takes no id although InviteCode passes one, which TypeScript allows: a callback may ignore
   * arguments.
   */
  onJoined: () => void;
  L: PodLabels;
}

/** For whoever is in no pod yet. */
export function PodEmptyState({ mine, onCreate, onJoined, L }: PodEmptyStateProps) {
  const styles = useThemedStyles(createStyles);
  // Goes from false to true and is not set back here, so the link returns when the component is
  // mounted anew.
  const [hasCode, setHasCode] = useState(false);
  // Empty unless the level is what stands in the way: with a minimum of 5, level 3 gives a hint
  // and level 5 gives none. The check on it below keeps an empty text, with its margin, out of the
  // layout.
  const hint = levelHint(mine, L);
  // The code field may take the focus at once because it mounts after the press on the link, so
  // the keyboard does not come up on arrival.
  return (
    <View style={styles.all}>
      <OrvoDisc size={96} />
      <Text size="lg" weight="bold" align="center" accessibilityRole="header" style={styles.title}>
        {L.emptyTitle}
      </Text>
      <Text size="sm" color="textSecondary" align="center" lineFactor={1.5} style={styles.description}>
        {L.emptyDesc}
      </Text>
      <View style={styles.wide}>
        <PrimaryBar
          title={L.createPod}
          icon={Plus}
          disabled={!mine.canCreate}
          whenDisabled="gray"
          onPress={onCreate}
        />
        {hint ? (
          <Text size="xs" color="textSecondary" align="center" style={styles.hint}>
            {hint}
          </Text>
        ) : null}
      </View>
      {hasCode ? (
        <InviteCode autoFocus onJoined={onJoined} L={L} />
      ) : (
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={() => setHasCode(true)}
          style={dimsWhenPressed(styles.link)}
        >
          <ControlText style={styles.linkText}>{L.haveCode}</ControlText>
        </AnalyticsPressable>
      )}
    </View>
  );
}

/**
 * The column centres its children at their own width, so the block around the button needs
 * alignSelf stretch to fill the row. The link is a single line of small text, and minHeight 44
 * gives it a height that a finger can hit.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    all: {
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetNarrow,
      alignSelf: "center",
      alignItems: "center",
      paddingVertical: spacing.lg,
    },
    title: { marginTop: spacing.md },
    description: { marginTop: spacing.xs, marginBottom: spacing.lg },
    wide: { alignSelf: "stretch", marginBottom: spacing.sm },
    hint: { marginTop: spacing.sm },
    link: { minHeight: 44, justifyContent: "center", paddingHorizontal: spacing.md },
    linkText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
      textDecorationLine: "underline",
    },
  });
