/*
 * Lays out the full-width form of the recent activity card and supplies the item text that the
 * sheet uses too. The header is there in each state, so the explanation and the conversation can
 * be opened even while the activity is loading or has failed. Below it, the body shows an error
 * with a retry, a spinner, an empty note or two lines of items. Its buttons do no work of their
 * own but call into the chat object received from the parent.
 */
import CircleHelp from "lucide-react-native/icons/circle-question-mark";
import MessageCircle from "lucide-react-native/icons/message-circle";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { type RecentActivityItem, recentText } from "@/voice/recentActivity";
import type { RecentChat } from "./useRecentChat";

/** Words are named one by one. */
export function shortText(item: RecentActivityItem, t: Translator): string {
  // An item of kind newWords with the words "calm" and "brave" gives its text followed by "calm
  // brave". For other kinds the words are ignored and the text stands alone.
  const words = ["newWords", "strugglingWords"].includes(item.kind) ? item.words : [];
  return [recentText(item, t), ...words].join(" ");
}

/** All that the learner did lately, in two lines. */
export function RecentActivityFullCard({ chat }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <AppCard style={styles.card}>
      <View style={styles.header}>
        <Text accessibilityRole="header" weight="extrabold" style={styles.title}>
          {t("recent_title")}
        </Text>
        <Text size="xs" color="textTertiary" numberOfLines={1} style={styles.window}>
          {t("recent_window")}
        </Text>
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("recent_about_title")}
          hitSlop={12}
          onPress={() => chat.setSheet("about")}
          style={dimsWhenPressed(styles.help)}
        >
          <CircleHelp size={15} color={colors.textTertiary} />
        </AnalyticsPressable>
        <AnalyticsPressable
          accessibilityRole="button"
          analyticsTarget="recent_chat"
          hitSlop={8}
          onPress={chat.openCompose}
          style={dimsWhenPressed([styles.chat, { backgroundColor: colors.accentSubtle }])}
        >
          <MessageCircle size={14} color={colors.accentDark} />
          <Text size="sm" weight="semibold" color="accentDark" numberOfLines={1}>
            {chat.title}
          </Text>
        </AnalyticsPressable>
      </View>
      <Activities chat={chat} />
    </AppCard>
  );
}

function Activities({ chat: { record, hasFailed, retry, setSheet } }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  // The failure is tested before the missing record. In the reverse order a failed first load,
  // which leaves no record, would show the spinner and never offer the retry.
  if (hasFailed) {
    return (
      <ErrorState mode="inline" title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={retry} />
    );
  }
  if (!record) return <Spinner />;
  // A record that has loaded but holds no items gets its own note, so below this point there is at
  // least one item for the first line.
  if (record.items.length === 0) {
    return (
      <Text size="sm" color="textSecondary" lineFactor={1.4}>
        {t("recent_empty")}
      </Text>
    );
  }
  // Five items are split two and three: the first line joins items 1 and 2, the second joins 3 to
  // 5 and is cut off at the end if too long. With one or two items the second line's text is
  // empty, yet the button to see all stays.
  const line = (items: RecentActivityItem[]) => items.map((item) => shortText(item, t)).join(" | ");
  return (
    <View style={styles.lines}>
      <Text size="sm" numberOfLines={1}>
        {line(record.items.slice(0, 2))}
      </Text>
      <View style={styles.lastLine}>
        <Text size="sm" numberOfLines={1} style={styles.rest}>
          {line(record.items.slice(2))}
        </Text>
        <AnalyticsPressable
          accessibilityRole="button"
          hitSlop={12}
          onPress={() => setSheet("all")}
          style={dimsWhenPressed(styles.help)}
        >
          <Text size="sm" weight="semibold" color="accentDark">
            {t("recent_more")}
          </Text>
        </AnalyticsPressable>
      </View>
    </View>
  );
}

/**
 * The title keeps its width, and the time window beside it gives way when space is short. The
 * automatic left margin pushes the chat button to the far end of the header. In the last line the
 * text shrinks, so that the button after it stays in view.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  header: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flexShrink: 0 },
  window: { flexShrink: 1 },
  help: { borderRadius: radius.sm },
  chat: {
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    marginLeft: "auto",
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.full,
  },
  lines: { gap: 6 },
  lastLine: { flexDirection: "row", alignItems: "center", gap: 8 },
  rest: { flexShrink: 1 },
});
