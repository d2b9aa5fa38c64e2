/*
 * Offers two ways on from one modal: entering an invite code or going to the form for a new pod.
 * The code part does its own requests and reports the joined pod through onJoined, while the
 * create button merely calls onCreateClick. When creating is not allowed, the button turns gray
 * and a line beneath it gives the reason.
 */
import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, View } from "react-native";
import type { PodLabels } from "@/features/achievements/pods/labels";
import { PodModalShell } from "@/features/achievements/pods/PodModalShell";
import type { Id, MyPods } from "@/features/achievements/pods/records";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { levelHint } from "./createRule";
import { InviteCode } from "./InviteCode";
import { OrvoDisc } from "./OrvoDisc";

interface JoinOrCreateModalProps {
  /**
   * canCreate rules the button; the levels in here serve to choose the hint.
   */
  mine: MyPods;
  onClose: () => void;
  onJoined: (podId: Id) => void;
  onCreateClick: () => void;
  L: PodLabels;
}

/** The way into another pod. */
export function JoinOrCreateModal({ mine, onClose, onJoined, onCreateClick, L }: JoinOrCreateModalProps) {
  const styles = useThemedStyles(createStyles);
  // The hint is joined with || and not ??, because levelHint answers with an empty string when the
  // level is not the obstacle, and ?? would let that through as a blank line. With a minimum level
  // of 5, a learner at level 3 reads the unlock hint, and one at level 7 who still may not create
  // reads ownCapHint.
  return (
    <PodModalShell title={L.joinOrCreate} onClose={onClose}>
      <View style={styles.top}>
        <OrvoDisc size={64} />
        <Text size="sm" color="textSecondary" align="center" lineFactor={1.45}>
          {L.joinOrCreateSub}
        </Text>
      </View>
      <InviteCode onJoined={onJoined} L={L} />
      <View style={styles.divider}>
        <View style={styles.rule} />
        <Text size="xs" color="textSecondary">
          {L.orDivider}
        </Text>
        <View style={styles.rule} />
      </View>
      <PrimaryBar
        title={L.createPod}
        icon={Plus}
        disabled={!mine.canCreate}
        whenDisabled="gray"
        onPress={onCreateClick}
      />
      {mine.canCreate ? null : (
        <Text size="xs" color="textSecondary" align="center" style={{ marginTop: spacing.sm }}>
          {levelHint(mine, L) || L.ownCapHint}
        </Text>
      )}
    </PodModalShell>
  );
}

/**
 * The two rules share equally what width the word between them leaves, as both have flex 1.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    top: { alignItems: "center", gap: 10, marginBottom: spacing.md },
    divider: { flexDirection: "row", alignItems: "center", gap: 12, marginVertical: spacing.md },
    rule: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  });
