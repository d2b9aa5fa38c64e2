import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { DialogCard } from "@/ui/sheets/DialogCard";
import { DialogHeader } from "@/ui/sheets/DialogHeader";
import { InboxRow } from "./InboxRow";
import { useInbox } from "./useInbox";

interface InboxModalProps {
  visible: boolean;
  onClose: () => void;
  /** Is told whenever the inbox learns how many messages are unread. */
  onUnreadCountChange?: (count: number) => void;
}

/** What the server wrote to the learner. */
export function InboxModal({ visible, onClose, onUnreadCountChange }: InboxModalProps) {
  const { t } = useMobileCoreI18n();
  const { height } = useWindowSize();
  const { messages, isLoading, error, load } = useInbox(visible, onUnreadCountChange);
  const isEmpty = messages.length === 0;
  const title = t("inbox_popover_title");

  return (
    <DialogCard
      visible={visible}
      title={title}
      onClose={onClose}
      closesOutside
      edge={spacing.md}
      style={[styles.card, { maxHeight: height * 0.8 }]}
    >
      <DialogHeader title={title} onClose={onClose} />
      {isEmpty ? (
        <View style={styles.instead}>
          {isLoading ? (
            <Spinner />
          ) : error === "load" ? (
            <ErrorState title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={load} />
          ) : (
            <EmptyState title={t("inbox_empty")} />
          )}
        </View>
      ) : (
        <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
          {messages.map((message) => (
            <InboxRow key={String(message.id)} message={message} />
          ))}
        </ScrollView>
      )}
      {error && !isEmpty ? (
        <Text size="xs" color="danger" align="center" accessibilityLiveRegion="polite" style={styles.error}>
          {t(error === "load" ? "core_load_failed" : "inbox_mark_read_failed")}
        </Text>
      ) : null}
    </DialogCard>
  );
}

const styles = StyleSheet.create({
  card: { maxWidth: LAYOUT_MAX_WIDTHS.sheetNarrow, borderRadius: 18 },
  instead: { minHeight: 240, justifyContent: "center", paddingHorizontal: 20 },
  scroll: { flexGrow: 0, flexShrink: 1, minHeight: 240 },
  list: { gap: spacing.xs, padding: spacing.sm },
  error: { paddingVertical: spacing.sm, paddingHorizontal: 20 },
});
