/*
 * Draws a small pill that says how an entry relates to the learner. A pod name takes precedence
 * and is shown with its emblem; otherwise only the two invitation relations have a wording, and
 * everything else renders nothing.
 */
import { StyleSheet, View } from "react-native";
import { EmblemBadge } from "@/features/achievements/pods/EmblemBadge";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";

interface RelationTagProps {
  relation?: string;
  /**
   * Enough by itself for the pod's pill, whatever the relation says, so callers leave it out for
   * other relations.
   */
  podName?: string;
  podEmblem?: string;
}

/** What somebody on the board is to the learner: a podmate, whoever invited them, or somebody they invited. */
export function RelationTag({ relation, podName, podEmblem = "" }: RelationTagProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  if (podName) {
    return (
      <View style={[styles.tag, { backgroundColor: colors.controlFill }]}>
        <EmblemBadge emblem={podEmblem} size={14} />
        <Text size="xxs" weight="semibold" numberOfLines={1} style={{ flexShrink: 1 }}>
          {podName}
        </Text>
      </View>
    );
  }
  // Also reached by a podmate whose pod name is missing or empty, who then gets no pill.
  if (relation !== "inviter" && relation !== "invitee") return null;
  return (
    <View style={[styles.tag, { backgroundColor: colors.infoSubtle }]}>
      <Text size="xxs" weight="semibold" color="infoText" numberOfLines={1}>
        {t(relation === "inviter" ? "leaderboard_inviter" : "leaderboard_invitee")}
      </Text>
    </View>
  );
}

/**
 * The width limit makes a long pod name shrink and end on its one line instead of widening the
 * card.
 */
const styles = StyleSheet.create({
  tag: {
    maxWidth: 96,
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: radius.full,
  },
});
