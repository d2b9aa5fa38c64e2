/*
 * Lists the invited friends in a dialog, each with picture, name, day of joining and a pill for
 * how far they are. InviteesDialog sets the frame and its greatest height, while Invitees reads
 * the query and chooses between the list and what stands in its place. The parent holds whether
 * the dialog is visible; closing goes back to it through onClose, from the header as well as from
 * the card.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import type { Invitee } from "@/features/progress/api";
import { formatDay } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { DialogCard } from "@/ui/sheets/DialogCard";
import { DialogHeader } from "@/ui/sheets/DialogHeader";
import { isComplete } from "./inviteeOrder";
import { useInvitees } from "./queries";

const PICTURE_SIZE = 36;

interface InviteesDialogProps {
  visible: boolean;
  onClose: () => void;
}

export function InviteesDialog({ visible, onClose }: InviteesDialogProps) {
  const { t } = useMobileCoreI18n();
  // Read through a hook so that the limit follows a change of the window: at a height of 800 the
  // dialog may grow to 576.
  const { height } = useWindowSize();
  const title = t("user_invitees_title");
  return (
    <DialogCard
      visible={visible}
      title={title}
      onClose={onClose}
      closesOutside
      edge={spacing.md}
      style={{ maxWidth: LAYOUT_MAX_WIDTHS.sheetConfirm, maxHeight: height * 0.72 }}
    >
      <DialogHeader title={title} onClose={onClose} />
      <Invitees />
    </DialogCard>
  );
}

function Invitees() {
  const { t } = useMobileCoreI18n();
  // The empty default lets the length be asked before the first answer has come.
  const { data = [], isFetching, isError, refetch } = useInvitees();
  // Friends already loaded stay on screen while they are read again, and even if that fails.
  // Spinner and error appear only when there is nobody to show.
  if (data.length > 0) {
    // A friend without a publicUid is keyed by place in the list, so several of them do not clash.
    return (
      <ScrollView style={layout.scroll} contentContainerStyle={layout.list}>
        {data.map((invitee, index) => (
          <InviteeRow key={invitee.publicUid || index} invitee={invitee} />
        ))}
      </ScrollView>
    );
  }
  // Fetching is asked first, so an empty list that is being read again shows the spinner and is
  // not called empty before the answer is there.
  return (
    <View style={layout.instead}>
      {isFetching ? (
        <Spinner />
      ) : isError ? (
        <ErrorState title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={refetch} />
      ) : (
        <EmptyState title={t("user_invitees_empty")} />
      )}
    </View>
  );
}

function InviteeRow({ invitee }: { invitee: Invitee }) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { avatar, publicUid, joinedAt } = invitee;
  // The general label stands in for a missing name. Without a publicUid it becomes the seed of the
  // picture, too, so friends who lack both share one seed.
  const name = invitee.name || t("user_inviter_label");
  // When this comes out empty, the line under the name is left out.
  const joined = formatDay(joinedAt, locale);
  // isComplete picks both the colours and the word of the pill, so the two cannot disagree.
  return (
    <View style={layout.row}>
      <PersonPicture avatar={avatar} seed={publicUid || name} size={PICTURE_SIZE} />
      <View style={{ flex: 1 }}>
        <Text weight="medium" numberOfLines={1}>
          {name}
        </Text>
        {joined ? (
          <Text size="xs" color="gray500">
            {joined}
          </Text>
        ) : null}
      </View>
      <ControlText style={[styles.pill, isComplete(invitee) ? styles.complete : styles.pending]}>
        {t(isComplete(invitee) ? "user_completed" : "user_pending")}
      </ControlText>
    </View>
  );
}

/**
 * The list does not grow, so a few friends keep the dialog low; it may shrink, so many friends
 * scroll within the greatest height. The minimum of 200 gives spinner, error and empty state the
 * same room, so the dialog does not jump as much between them.
 */
const layout = StyleSheet.create({
  instead: { minHeight: 200, justifyContent: "center", paddingHorizontal: 20 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  list: { paddingVertical: spacing.sm, paddingHorizontal: 20 },
  row: { flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: 10 },
});

/**
 * The hidden overflow lets the rounded corners cut the background of the pill's text.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      overflow: "hidden",
      paddingVertical: 4,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
    },
    complete: { color: colors.successText, backgroundColor: colors.successSubtle },
    pending: { color: colors.warningText, backgroundColor: colors.warningSubtle },
  });
